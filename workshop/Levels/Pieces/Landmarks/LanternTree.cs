/*
 * Draws a large tree in a stone ring and registers lights for some of its lanterns. Draw makes the
 * ring and trunk, then calls Branch seven times; each branch ends in a Crown, and one more crown
 * tops the tree. Every call of Draw adds seven points to level.Lanterns, one for each branch.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An old tree in autumn with many lanterns, 14 m high, in a ring of stones.</summary>
public sealed class LanternTree : Piece
{
    /// <summary>
    /// Ring and Trunk are radii that both Draw and Shapes use, so that what players see and what
    /// they bump into change together.
    /// </summary>
    private const float Ring = 1.9f;
    private const float Trunk = 0.95f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Stone, "#C9B596");
        s.Lathe(20, false, new(Ring, 0), new(Ring, 0.44f), new(Ring + 0.06f, 0.46f), new(Ring + 0.06f, 0.55f), new(Ring - 0.4f, 0.55f));
        s.Paint(Mat.Plain, "#7A4E2A");
        s.Lathe(20, false, new(Ring - 0.38f, 0.5f), new(0.1f, 0.62f));
        s.Paint(Mat.Plain, "#6A4C36");
        s.Lathe(
            11,
            false,
            new(Trunk + 0.45f, 0.45f),
            new(Trunk + 0.08f, 0.95f),
            new(Trunk - 0.1f, 2),
            new(Trunk - 0.18f, 4),
            new(Trunk - 0.1f, 5)
        );
        for (int i = 0; i < 7; i++)
            Branch(s, i, level);
        Crown(s, new(0, 11, 0), 3.2f, 11);
    }

    /// <summary>
    /// Draws one branch with its crown and two hanging lanterns. Reach and height depend on the
    /// number alone, not on where the tree stands.
    /// </summary>
    private static void Branch(Solid s, int number, Level level)
    {
        float a = number * MathF.Tau / 7 + 0.3f,
            reach = 3.1f + 1.1f * Noise.Rnd(number, 5),
            high = 7.2f + 1.9f * Noise.Rnd(number, 9);
        var out_ = new Vector3(MathF.Cos(a), 0, MathF.Sin(a));
        // The path starts at 4.3, inside the trunk that ends at 5, so the joint is hidden.
        Vector3[] path =
        [
            new(0, 4.3f, 0),
            out_ * 0.9f + new Vector3(0, 5.6f, 0),
            out_ * reach * 0.66f + new Vector3(0, 6.6f, 0),
            out_ * reach + new Vector3(0, high, 0),
        ];
        s.Paint(Mat.Plain, "#6A4C36");
        // The branch thins from .42 to .12 over the four points. Two more points would make the
        // size negative.
        s.Tube(path, i => new(0.42f - i * 0.1f), 7, false);
        Crown(s, path[^1] + new Vector3(0, 0.5f, 0), 2.5f, number);
        // The lanterns hang from the last two points of the path, the outer one starting .5 below
        // its point.
        for (int k = 0; k < 2; k++)
        {
            var from = path[2 + k] - new Vector3(0, 0.1f + k * 0.4f, 0);
            float down = 1.2f + 1.5f * Noise.Rnd(number, k, 4);
            s.Paint(Mat.Plain, "#2B2A2C");
            s.Rod(from, from - new Vector3(0, down, 0), 0.012f, 0.012f, 4, false);
            Harvest.Lantern(s, from - new Vector3(0, down, 0), 0.24f, Harvest.Paper(number + k));
            // Even branches light the inner lantern and odd ones the outer. The point lies .9
            // below the lantern's place and goes through the matrix, because the level needs it
            // outside the tree's own space.
            if (k == number % 2)
                level.Lanterns.Add((from - new Vector3(0, down + 0.9f, 0)).Point(s.Matrix));
        }
    }

    /// <summary>
    /// The seed must not be negative, since it indexes the leaf colours. The second colour is two
    /// places further on, wrapping at the end.
    /// </summary>
    private static void Crown(Solid s, Vector3 at, float radius, int seed)
    {
        string leaf = Harvest.Leaves[seed % Harvest.Leaves.Length],
            other = Harvest.Leaves[(seed + 2) % Harvest.Leaves.Length];
        Plants.Bush(s, at, new(radius, radius * 0.72f, radius), 300, leaf, seed, 0.62f, other, 0.35f);
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Ring * 2 + 0.1f, 0.55f, Ring * 2 + 0.1f), Substance.Concrete, Round: true),
            new(Matrix4x4.Identity, new(Trunk * 2 + 0.1f, 7, Trunk * 2 + 0.1f), Substance.Wood, Round: true),
        ];
}
