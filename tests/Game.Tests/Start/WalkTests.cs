/*
 * Checks which sound group a surface belongs to, and that a walker on a wooden floor is heard
 * accordingly. The second test plays real key presses and then reads Audio.Trace, the record of
 * sounds and parameters.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Start;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Start;

public class WalkTests
{
    [Theory]
    [InlineData(SurfaceType.Cardboard, 1)]
    [InlineData(SurfaceType.MetalGrate, 3)]
    [InlineData(SurfaceType.SolidMetalNoHole, 3)]
    [InlineData((SurfaceType)20, 1)]
    [InlineData(SurfaceType.SnowGround, 4)]
    [InlineData(SurfaceType.SnowConcrete, 5)]
    [InlineData(SurfaceType.Brick, 0)]
    [InlineData(SurfaceType.ThinWood, 2)]
    public void A_surface_belongs_to_one_kind_of_steps(SurfaceType surface, int group) =>
        Assert.Equal(group, SurfaceSoundGroup.ToSoundGroup(surface));

    [Fact]
    public void Who_runs_over_wood_and_jumps_is_heard_on_wood()
    {
        using var client = new Client();
        // The box is 1 m high with its centre at -0.5, so its top lies at height 0, where the
        // walker enters.
        var floor = new SceneObject("Floor", typeof(BoxCollider)) { Tag = "SurfaceType/Wood" };
        floor.GetComponent<BoxCollider>()!.Size = new(50, 1, 50);
        floor.Transform.Position = new(0, -0.5f, 0);
        Recipes.Open();
        Audio.LoadBank("World");
        Audio.LoadBank("Weapons");
        Walker.Enter(Matrix4x4.Identity);
        client.Step(20);
        client.Input.Press(Key.W);
        client.Step(120);
        // W stays down during the jump, so the walker lands while running and steps follow the
        // landing.
        client.Input.Tap(Key.Space);
        client.Step(60);
        client.Input.Release(Key.W);
        client.Step(30);

        // Reduces a path to its last part, so "a/b/Step" becomes "Step".
        var sounds = Audio.Trace.Where(t => t.Moment == AudioMoment.Start).Select(t => t.Path[(t.Path.LastIndexOf('/') + 1)..]).ToArray();
        Assert.InRange(sounds.Count(s => s == "Step"), 7, 13);
        Assert.Single(sounds, "Jump");
        Assert.Single(sounds, "Land");
        // 2 is the group that the first test expects for ThinWood.
        Assert.All(Audio.Trace.Where(t => t.Parameter == "surface_type"), t => Assert.Equal(2, t.Value));
    }
}
