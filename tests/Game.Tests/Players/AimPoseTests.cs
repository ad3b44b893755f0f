/*
 * Checks the geometry of aiming: SpineBend.Angles computes a limited bend from the look, weapon
 * and body angles, and SpineBend.Turn applies it to the upper body and the weapon together. The
 * camera test only covers how a shot's direction is sorted into four sides.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class AimPoseTests
{
    private static readonly Quaternion _chest = Maths.Euler(9, 0, 0) * Maths.Euler(0, 34, 2);

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 200, 200)]
    [InlineData(-40, 30, 0)]
    [InlineData(50, 310, 350)]
    public void Weapons_point_where_the_player_looks(float pitch, float yaw, float body)
    {
        var model = Maths.Euler(0, body, 0);
        var weapon = model * Maths.Euler(6, -9, 4);
        var angles = SpineBend.Angles(new(pitch, yaw, 0), Maths.EulerAngles(weapon), new(0, body, 0), 60, 75);
        var bend = new SpineBend(model * Maths.Euler(4, 15, 0), model * _chest, weapon, Vector3.UnitY);
        bend.Turn(angles, 0);
        Assert.InRange(Maths.Angle(bend.Weapon, Maths.Euler(pitch, yaw, 0)), 0, 1);
        // The weapon does not move relative to the hands.
        var before = Quaternion.Conjugate(model * _chest) * weapon;
        Assert.InRange(Maths.Angle(Quaternion.Conjugate(bend.Upper) * bend.Weapon, before), 0, 0.1f);
        var head = SpineBend.Face(model, model, bend.Weapon, Vector3.Zero, Vector3.UnitY);
        Assert.InRange(Maths.Angle(head, bend.Weapon), 0, 1);
    }

    [Fact]
    public void The_spine_has_a_maximum_bend()
    {
        // With weapon and body at zero the bend equals the look, so -85 is cut to -58 and 100 to
        // 75.
        var angles = SpineBend.Angles(new(-85, 100, 0), Vector3.Zero, Vector3.Zero, 58, 75);
        Assert.Equal(new Vector2(-58, 75), angles);
    }

    /// <summary>
    /// A direction opposite to UnitZ gives 0 and the same direction gives 2. The height of 0.2 must
    /// not change the side.
    /// </summary>
    [Theory]
    [InlineData(0, -1, 0)]
    [InlineData(-1, 0, 1)]
    [InlineData(0, 1, 2)]
    [InlineData(1, 0, 3)]
    public void A_hit_shakes_the_camera_from_the_direction_of_the_shot(float x, float z, int side) =>
        Assert.Equal(side, PlayerMainCamera.Side(new(x, 0.2f, z), Vector3.UnitZ));
}
