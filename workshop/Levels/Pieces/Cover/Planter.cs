/*
 * Draws a stone bed with soil and bushes, plus a palm if High is positive. Collision follows the
 * same condition, so a trunk is added just when a palm is drawn.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A raised bed: with a palm when High is above 0, otherwise with bushes.</summary>
public sealed class Planter : Piece
{
    public Vector2 Size = new(2.3f, 2.3f);
    public float High;

    public override void Draw(Solid s, Level level)
    {
        float w = Size.X,
            d = Size.Y;
        s.Paint(Mat.Stone, "#DCC7A4");
        s.Box(0, .29f, 0, w, .58f, d, .03f, "B");
        s.Paint(Mat.Stone, "#D9C6A6");
        s.Box(0, .62f, 0, w + .1f, .09f, d + .1f, .02f);
        s.Paint(Mat.Plain, "#5B4230");
        s.Box(0, .665f, 0, w - .5f, .02f, d - .5f, 0, "B");
        // The seed comes from the position, so beds at different places tend to differ while each
        // looks the same whenever it is drawn. The area sets the number of bushes: 2.3 x 2.3 m
        // gives 8, and a tiny bed still gets 2.
        int seed = (int)(s.Matrix.M41 * 3 + s.Matrix.M43 * 5),
            n = Math.Max(2, (int)(w * d / .62f));
        if (High > 0)
            Plants.Palm(s, High, seed);
        for (int i = 0; i < n; i++)
        {
            // Bushes are spaced evenly along x and scattered along z, inside the edge.
            float x = ((i + .5f) / n - .5f) * (w - .8f),
                z = (Noise.Rnd(i, 2, seed) - .5f) * (d - .9f);
            string? f =
                i % 3 == 0 ? "#EFC04A"
                : i % 3 == 1 ? "#E25C8C"
                : null;
            Plants.Bush(s, new(x, .82f, z), new(.42f, .26f, .36f), 110, "#7FA552", seed + i, .13f, f, .22f);
        }
    }

    public override IEnumerable<Shape> Shapes()
    {
        yield return new(Matrix4x4.Identity, new(Size.X, .9f, Size.Y), Substance.Concrete);
        if (High > 0)
            yield return new(Matrix4x4.Identity, new(.4f, High, .4f), Substance.Wood, Stops.Shots, Round: true);
    }
}
