/*
 * Counts how often the builder runs to show that a second request for the same recipe returns
 * equal geometry without building again.
 */
using Korvanth.Engine.Geometry;

namespace Korvanth.Tests.Workshop;

public class ShapeCacheTests
{
    [Fact]
    public void A_mesh_is_built_once_and_then_read_from_the_cache()
    {
        var made = 0;
        // The new GUID gives a key that no earlier call has used, so the first Get must build and
        // made becomes 1 instead of staying 0.
        var recipe = $"test {Guid.NewGuid()}";
        Solid Ball()
        {
            made++;
            var solid = new Solid { Bone = 3 };
            solid.Paint(Mat.Cloth, "#A04030", 0.5f);
            solid.Ball(default, new(0.5f), 12, 8);
            return solid;
        }
        var (first, second) = (ShapeCache.Get(recipe, Ball), ShapeCache.Get(recipe, Ball));
        Assert.Equal(1, made);
        Assert.Equal(first.Vertices, second.Vertices);
        Assert.Equal(first.Indices, second.Indices);
        Assert.Equal(first.TriangleMaterials, second.TriangleMaterials);
    }
}
