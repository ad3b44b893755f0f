/*
 * Checks how a shot loses power and leaves marks as it passes through slabs. Slab builds a box
 * whose tag carries the surface type, and Shoot then casts from the origin through the slabs that
 * exist at that moment, so they have to be built first. The tests read the remaining power, the
 * marks and the end point from the returned collection.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Shots through several slabs along z.</summary>
public sealed class HitCasterTests : IDisposable
{
    private readonly Client _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// The position passed in is that of the front face: 5 with a thickness of 0.02 puts the centre
    /// at 5.01.
    /// </summary>
    private static SceneObject Slab(SurfaceType surface, float at, float thickness)
    {
        var slab = new SceneObject("Slab", typeof(BoxCollider)) { Layer = Layers.BulletLayer, Tag = SurfaceTypes.GetTag(surface) };
        slab.Transform.Position = new(0, 0, at + thickness / 2);
        slab.GetComponent<BoxCollider>()!.Size = new(2, 2, thickness);
        return slab;
    }

    /// <summary>
    /// The direction has a length of 3 on purpose of the range check: a miss must still end at 100,
    /// the range given here, and not at 300.
    /// </summary>
    private static HitCollection Shoot(float power) =>
        HitCaster.Cast(Vector3.Zero, new(0, 0, 3), new HitParameters(power, 50, 100, 20, new Damage()));

    [Theory]
    [InlineData(SurfaceType.Wood, 0.02f, 100, 90, 2)]
    [InlineData(SurfaceType.Concrete, 0.1f, 100, 0, 1)]
    [InlineData(SurfaceType.Cardboard, 0.3f, 3, 0, 1)]
    [InlineData(SurfaceType.Glass, 0.01f, 100, 95, 1)]
    [InlineData(SurfaceType.ThinMetal, 0.2f, 100, 80, 2)]
    public void A_shot_loses_power_in_walls_and_leaves_marks(SurfaceType surface, float thick, float power, float left, int marks)
    {
        Slab(surface, 5, thick);
        var hits = Shoot(power);
        Assert.Equal(left, hits.Power, 0.1);
        Assert.Equal(marks, hits.SurfaceHits.Count);
        // Two marks stand for entry and exit, so the shot ends at the back face, for wood at 5.02.
        // With one mark it ends at the front face, at 5.
        Assert.Equal(5 + (marks - 1) * thick, hits.End.Z, 0.01);
        Assert.Equal(-1, hits.SurfaceHits[0].normal.Z, 0.01);
    }

    [Fact]
    public void A_shot_continues_behind_a_wall_until_it_hits_a_player()
    {
        Slab(SurfaceType.Wood, 2, 0.02f);
        Slab(SurfaceType.Wood, 3, 0.04f);
        var taken = 0f;
        Slab(SurfaceType.SurfaceMarkTrigger, 8, 0.1f).AddComponent<SurfaceMarkTrigger>().OnHit = (_, distance, _) => taken = distance;
        Slab(SurfaceType.Plaster, 9, 0.1f);
        var hits = Shoot(100);
        Assert.Equal(8, taken, 0.01);
        // The plaster at 9 gets no mark because the trigger at 8 ends the shot.
        Assert.Equal([2, 2.02f, 3, 3.04f], hits.SurfaceHits.Select(hit => MathF.Round(hit.point.Z, 2)));
        // Wood of 0.02 costs 10 power, as in the cases above, and 0.04 costs 20, which leaves 70
        // of 100.
        Assert.Equal(70, hits.Power, 0.1);
    }

    [Fact]
    public void A_shot_that_hits_nothing_ends_at_its_range()
    {
        var hits = Shoot(100);
        Assert.Empty(hits.SurfaceHits);
        Assert.Equal((new Vector3(0, 0, 100), 100f), (hits.End, hits.Power));
    }
}
