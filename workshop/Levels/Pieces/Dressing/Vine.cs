using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A flowering plant on a wall.</summary>
public sealed class Vine : Piece
{
    public Vector2 Size = new(2.4f, 1.2f);

    public override void Draw(Solid s, Level level)
    {
        int n = (int)(Size.X * Size.Y * 90),
            seed = (int)(s.Matrix.M41 * 7);
        // The leaves lie on the surface of an egg shape. A smaller one inside fills the middle.
        foreach (float k in new[] { 1, .55f })
            Plants.Bush(
                s,
                new(0, 0, -.2f),
                new Vector3(Size.X / 2, Size.Y / 2, .42f) * k,
                (int)(n * k),
                "#5F8F47",
                seed + (int)(k * 10),
                .2f,
                "#D9457A",
                .5f
            );
    }
}
