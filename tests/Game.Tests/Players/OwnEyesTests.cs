/*
 * Gives the player of a Yard a main camera and a first-person camera, then checks their angles and
 * heights after look, crouch and jump input. The constructor switches to first person and lets
 * half a second pass, so each test starts from a settled view. Eye is the main camera, which
 * carries the pitch, while the yaw is read from the player itself.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>What players see of themselves and the level while they look around, crouch and land.</summary>
public sealed class OwnEyesTests : IDisposable
{
    private readonly Yard _yard = new();
    private readonly Transform _arms;

    public OwnEyesTests()
    {
        Player.Occlusion.SetVisible(true);
        Player.AttachMainCamera(new SceneObject("Eye").AddComponent<Camera>());
        Player.AttachFpsCamera(new SceneObject("OwnView").AddComponent<Camera>());
        Player.SwitchToFps();
        _yard.Go(0.5f);
        _arms = Player.FpsCamera!.Transform;
    }

    private PlayerController Player => _yard.Player;
    private Transform Eye => Player.MainCamera!.Transform;

    public void Dispose() => _yard.Dispose();

    [Fact]
    public void The_view_turns_the_player_and_has_a_limit_up_and_down()
    {
        _yard.Keys.Look = new(30, -45);
        _yard.Frame();
        // Pitch adds up to 30 + 200 = 230 degrees and stops at 85 upwards, which reads as 360 - 85
        // = 275. The yaw of -45 reads as 315.
        _yard.Keys.Look = new(200, 0);
        _yard.Frame();
        _yard.Keys.Look = default;
        _yard.Frame();
        Assert.Equal(315, Player.Transform.EulerAngles.Y, 0.01f);
        Assert.Equal(275, Eye.EulerAngles.X, 0.01f);

        // A quick mouse movement during a slow frame.
        _yard.Keys.Look = new(-300, 0);
        _yard.Frame();
        _yard.Keys.Look = default;
        _yard.Frame();
        Assert.Equal(85, Eye.EulerAngles.X, 0.01f);
    }

    [Fact]
    public void Crouching_lowers_the_view_and_landing_does_so_for_a_moment()
    {
        var standing = Eye.Position.Y;
        _yard.Keys.Crouch = true;
        _yard.Go(0.3f);
        Assert.InRange(standing - Eye.Position.Y, 0.38f, 0.46f);
        _yard.Keys.Crouch = false;
        _yard.Go(0.4f);
        Assert.Equal(standing, Eye.Position.Y, 0.01f);

        _yard.Keys.Jump = true;
        // Without this first wait the second would end at once, because the player is still on the
        // ground.
        _yard.Until(() => _yard.State == MovementStateId.Jump);
        _yard.Until(() => _yard.State != MovementStateId.Jump);
        var lowest = standing;
        // The dip after landing is short, so the lowest of 20 frames is kept instead of one sample
        // at a guessed moment.
        for (var i = 0; i < 20; i++)
        {
            _yard.Frame();
            lowest = Math.Min(lowest, Eye.Position.Y);
        }
        Assert.InRange(standing - lowest, 0.03f, 0.12f);
        _yard.Go(0.4f);
        Assert.Equal(standing, Eye.Position.Y, 0.01f);
    }

    [Fact]
    public void First_person_arms_lag_behind_a_quick_turn()
    {
        // Six frames of 12 degrees turn the view by 72 degrees in all.
        for (var i = 0; i < 6; i++)
        {
            _yard.Keys.Look = new(0, 12);
            _yard.Frame();
        }
        // The camera turns first, so the arms are behind it.
        Assert.InRange(Maths.DeltaAngle(0, _arms.LocalEulerAngles.Y), 1, 5);
        _yard.Keys.Look = default;
        _yard.Go(1);
        // DeltaAngle treats an angle just below 360 as a small negative one, so coming to rest
        // from either side passes.
        Assert.Equal(0, Maths.DeltaAngle(0, _arms.LocalEulerAngles.Y), 0.05f);
    }
}
