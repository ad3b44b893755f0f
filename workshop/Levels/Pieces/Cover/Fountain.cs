/*
 * Turns basin, column and water from profiles of radius and height; all of the basin's radii
 * follow Radius.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A round fountain. It is cover for crouching players.</summary>
public sealed class Fountain : Piece
{
    public float Radius = 1.3f;

    public override void Draw(Solid s, Level level)
    {
        float r = Radius;
        s.Paint(Mat.Plain, "#E9DCC3");
        // The profile climbs the outside, crosses the rim at 0.74 and goes down the inside to 0.5.
        s.Lathe(
            20,
            false,
            new(r + .06f, 0),
            new(r + .06f, .12f),
            new(r - .04f, .18f),
            new(r, .6f),
            new(r + .08f, .66f),
            new(r + .08f, .74f),
            new(r - .16f, .74f),
            new(r - .2f, .5f)
        );
        s.Lathe(12, false, new(.3f, .5f), new(.16f, .75f), new(.13f, 1.2f), new(.5f, 1.38f), new(.52f, 1.46f), new(.05f, 1.42f));
        s.Paint(Mat.Water, "#3E93A6");
        s.Push(Place.At(0, .58f, 0));
        // The edge reaches slightly into the sloping wall, so no gap shows around the water.
        s.Lathe(20, true, new(r - .18f, 0), new(.01f, .003f));
        s.Pop();
    }

    /// <summary>
    /// The first shape matches the rim's outer edge, 2.76 m across at the default radius; the
    /// second is the taller column.
    /// </summary>
    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Radius * 2 + .16f, .74f, Radius * 2 + .16f), Substance.Concrete, Round: true),
            new(Matrix4x4.Identity, new(.6f, 1.45f, .6f), Substance.Concrete, Round: true),
        ];
}
