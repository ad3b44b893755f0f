/*
 * Draws a ring of columns that carries a cornice and a dome with an inner shell. Feet gives the
 * column positions to both Draw and Shapes, so the drawn columns and the solid ones stay together.
 * The column height of 3.3 is repeated in the cornice and in the shapes, and must change in all of
 * them.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A round pavilion with columns and a tiled dome.</summary>
public sealed class Pavilion : Piece
{
    public float Radius = 3;
    public int Columns = 8;
    public TownPaint Dome = TownPaint.Coral;

    /// <summary>
    /// The half step leaves a gap, not a column, on the x axis: with 8 columns the first stands at
    /// 22.5 degrees. Zero columns give an empty ring, and a negative count makes Range throw.
    /// </summary>
    private IEnumerable<Vector2> Feet() =>
        Enumerable
            .Range(0, Columns)
            .Select(i => new Vector2(MathF.Cos((i + .5f) * MathF.Tau / Columns), MathF.Sin((i + .5f) * MathF.Tau / Columns)) * Radius);

    public override void Draw(Solid s, Level level)
    {
        foreach (var f in Feet())
        {
            s.Push(Place.At(f.X, 0, f.Y));
            s.Paint(Mat.Plain, "#F1E6D0");
            s.Box(0, .12f, 0, .62f, .24f, .62f, .03f, "B");
            s.Lathe(12, false, new(.25f, .24f), new(.22f, .5f), new(.20f, 3.0f), new(.28f, 3.15f), new(.3f, 3.3f));
            s.Pop();
        }
        float r = Radius;
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Lathe(
            24,
            false,
            new(r - .35f, 3.3f),
            new(r + .4f, 3.3f),
            new(r + .4f, 3.7f),
            new(r + .55f, 3.78f),
            new(r + .55f, 3.92f),
            new(r + .1f, 3.95f)
        );
        // Runs from top to bottom, against the direction of the outer profile, to make the inner
        // face of the ring.
        s.Lathe(24, false, new(r - .3f, 3.95f), new(r - .35f, 3.3f));
        s.Paint(Mat.Roof, Dome, .2f);
        Span<Vector2> p = stackalloc Vector2[9];
        // Nine points cover a quarter circle in steps of 11.25 degrees. Max keeps the radius at
        // .02 at the top, where the cosine is about zero. With Radius 3 the dome ends at 6.45.
        for (int i = 0; i < 9; i++)
            p[i] = new(MathF.Max(.02f, MathF.Cos(i * MathF.PI / 16) * (r + .1f)), 3.9f + MathF.Sin(i * MathF.PI / 16) * r * .85f);
        s.Lathe(24, false, p);
        s.Paint(Mat.Plaster, "#E9D8BC");
        // Reuses the buffer for the smaller inner shell. Filling it from the back reverses the
        // profile, so this surface faces the opposite way to the dome.
        for (int i = 0; i < 9; i++)
            p[8 - i] = new(MathF.Max(.02f, MathF.Cos(i * MathF.PI / 16) * (r - .3f)), 3.9f + MathF.Sin(i * MathF.PI / 16) * r * .7f);
        s.Lathe(24, false, p);
        s.Paint(Mat.Plain, "#D9A441", .8f);
        s.Ball(new(0, 4.1f + r * .85f, 0), new(.25f), 8, 6);
    }

    /// <summary>
    /// The roof is one round block from 3.3 to 5.8. It stops shots and looks but not people.
    /// </summary>
    public override IEnumerable<Shape> Shapes() =>
        Feet()
            .Select(f => new Shape(Place.At(f.X, 0, f.Y), new(.6f, 3.3f, .6f), Substance.Concrete, Round: true))
            .Append(
                new(
                    Place.At(0, 3.3f, 0),
                    new(Radius * 2 + .8f, 2.5f, Radius * 2 + .8f),
                    Substance.Brick,
                    Stops.Shots | Stops.Looks,
                    Round: true
                )
            );
}
