/*
 * Checks that folding a three-part knife by 180 degrees reverses the blade and carries the tail
 * across the held part, and that an angle of 0 restores the open pose.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Tests.Engine;

public class FoldingKnifeTests
{
    [Fact]
    public void A_blade_closes_between_its_handles_and_opens_as_it_was()
    {
        using var client = new Client();
        Transform[] parts = [.. new[] { 0f, 0.011f, -0.011f }.Select(height => Part(new(0, height, -0.004f)))];
        var (blade, held, tail) = (parts[0], parts[1], parts[2]);
        var knife = new FoldingKnife(blade, held, tail);

        knife.Fold(180);
        Assert.Equal(-1, blade.Forward.Z, 0.001f);
        Assert.Equal(1, tail.Forward.Z, 0.001f);
        // The tail is mirrored at the height of the held part: 2 * 0.011 - (-0.011) = 0.033.
        Assert.Equal(0.033f, tail.LocalPosition.Y, 0.0001f);

        knife.Fold(0);
        Assert.Equal(1, blade.Forward.Z, 0.001f);
        Assert.Equal(-0.011f, tail.LocalPosition.Y, 0.0001f);
    }

    private static Transform Part(Vector3 place)
    {
        var part = new SceneObject("Part").Transform;
        part.LocalPosition = place;
        return part;
    }
}
