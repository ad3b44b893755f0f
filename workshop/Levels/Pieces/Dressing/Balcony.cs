/*
 * Draws a balcony that sticks out towards -z from its origin, with a slab, a barred railing and a
 * row of flowering bushes. The counts of bars and bushes follow from Length.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A balcony with flowers that players can't reach.</summary>
public sealed class Balcony : Piece
{
    public float Length = 3.2f;

    public override void Draw(Solid s, Level level)
    {
        float l = Length;
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Box(0, -.07f, -.55f, l, .14f, 1.1f, .025f, "F");
        s.Paint(Mat.Plain, "#2F3D44", .35f);
        // A Length of 3.2 gives 18 steps of .17, so 19 bars from -1.55 to 1.51.
        for (int i = 0; i <= (int)(l / .17f); i++)
            s.Box(-l / 2 + .05f + i * .17f, .45f, -1.04f, .022f, .9f, .022f, 0, "TB");
        s.Box(0, .92f, -1.04f, l, .05f, .06f, .012f);
        foreach (float x in new[] { -l / 2 + .03f, l / 2 - .03f })
        {
            s.Box(x, .92f, -.52f, .05f, .05f, 1.04f, .01f);
            for (float z = -.17f; z > -1; z -= .17f)
                s.Box(x, .45f, z, .022f, .9f, .022f, 0, "TB");
        }
        for (int i = 0; i < (int)(l / .8f); i++)
            Plants.Bush(
                s,
                new(-l / 2 + .5f + i * .75f, .2f, -.98f),
                new(.36f, .26f, .2f),
                70,
                "#6C9C4B",
                50 + i,
                .13f,
                i % 2 == 0 ? "#E2574C" : "#F0B13C",
                .4f
            );
    }

    /// <summary>
    /// One box spans from the underside of the slab at -.14 to .91, near the top of the rail. It
    /// stops shots between the bars too, but not looks.
    /// </summary>
    public override IEnumerable<Shape> Shapes() =>
        [new(Place.At(0, -.14f, -.55f), new(Length, 1.05f, 1.1f), Substance.Metal, Stops.Shots | Stops.People)];
}
