/*
 * Draws a round platform with a middle column, a striped roof and eight mounts on poles. One loop
 * builds roof, fringe and column sector by sector, and a second places the mounts. The shapes
 * cover only the platform and the column, so players pass through the mounts and poles.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A merry-go-round with a striped roof. Players can walk across it.</summary>
public sealed class Carousel : Piece
{
    public float Radius = 3.6f;

    public override void Draw(Solid s, Level level)
    {
        float r = Radius;
        s.Paint(Mat.Wood, "#B08A5E");
        s.Lathe(24, true, new(r, 0), new(r, .2f), new(r - .06f, .25f));
        s.Paint(Mat.Plain, TownPaint.Coral);
        s.Lathe(24, false, new(r + .03f, .05f), new(r + .03f, .14f));
        string[] panel = [TownPaint.Teal, "#EDB548", TownPaint.Coral, "#F3E9D6"];
        // Keep this a multiple of 4: the stripes repeat every 2 sectors and the column panels
        // every 4, so both patterns close where the last sector meets the first.
        const int N = 16;
        for (int i = 0; i < N; i++)
        {
            float a = i * MathF.Tau / N,
                b = (i + 1) * MathF.Tau / N;
            // Turns an angle, a distance from the axis and a height into a point. With distance 1
            // and height 0 it also serves as an outward normal.
            Vector3 P(float t, float q, float y) => new(MathF.Cos(t) * q, y, MathF.Sin(t) * q);
            s.Paint(Mat.Cloth, i % 2 == 0 ? TownPaint.Coral : "#F6EAD3");
            s.Poly(new(MathF.Cos((a + b) / 2), 1.4f, MathF.Sin((a + b) / 2)), P(a, r + .5f, 3.3f), P(b, r + .5f, 3.3f), P(0, 0, 5.6f));
            // The ceiling hangs .02 below the roof at the rim but peaks at 4.2 instead of 5.6.
            s.Poly(-Vector3.UnitY, P(a, r + .5f, 3.28f), P(b, r + .5f, 3.28f), P(0, 0, 4.2f));
            s.Paint(Mat.Plain, i % 2 == 0 ? "#F6EAD3" : TownPaint.Teal);
            // One pennant of the fringe, .02 outside the roof's edge. Its sides end at 2.9 and its
            // tip, halfway along the sector, at 2.78.
            s.Poly(
                P((a + b) / 2, 1, 0),
                P(a, r + .52f, 3.32f),
                P(b, r + .52f, 3.32f),
                P(b, r + .52f, 2.9f),
                P((a + b) / 2, r + .52f, 2.78f),
                P(a, r + .52f, 2.9f)
            );
            s.Paint(Mat.Plain, panel[i % 4]);
            s.Poly(P((a + b) / 2, 1, 0), P(a, 1.1f, .25f), P(b, 1.1f, .25f), P(b, 1.1f, 3.9f), P(a, 1.1f, 3.9f));
        }
        for (int i = 0; i < 8; i++)
        {
            float a = (i + .5f) * MathF.Tau / 8;
            // Place.At takes degrees, hence the division. Turning by -a lays the long z axis of
            // the mount along the ring instead of across it.
            s.Push(Place.At(MathF.Cos(a) * (r - .75f), .25f, MathF.Sin(a) * (r - .75f), -a / Maths.DegToRad));
            s.Paint(Mat.Plain, "#D9A441", .7f);
            s.Rod(default, new(0, 3.4f, 0), .035f, .035f, 6, false);
            // Neighbours alternate between .85 and 1.15, and all body parts are placed relative to
            // this height.
            float y = .85f + (i % 2) * .3f;
            s.Paint(
                Mat.Plain,
                i % 3 == 0 ? "#F3E9D6"
                    : i % 3 == 1 ? "#3B4A55"
                    : "#B5653A",
                .3f
            );
            s.Ball(new(0, y, 0), new(.19f, .2f, .44f), 10, 6);
            s.Rod(new(0, y + .05f, .32f), new(0, y + .5f, .56f), .13f, .08f, 8);
            s.Ball(new(0, y + .5f, .66f), new(.08f, .1f, .2f), 8, 5);
            foreach (float x in new[] { -.1f, .1f })
            {
                s.Rod(new(x, y - .1f, .3f), new(x, y - .42f, .52f), .06f, .035f, 6);
                s.Rod(new(x, y - .1f, -.32f), new(x, y - .5f, -.5f), .07f, .035f, 6);
            }
            s.Paint(Mat.Plain, i % 2 == 0 ? TownPaint.Coral : TownPaint.Teal, .3f);
            s.Box(0, y + .17f, -.02f, .34f, .08f, .3f, .02f);
            s.Pop();
        }
        s.Paint(Mat.Plain, "#D9A441", .8f);
        s.Ball(new(0, 5.7f, 0), new(.24f), 8, 6);
    }

    /// <summary>
    /// The second shape matches the column that Draw makes with radius 1.1, and stands on the
    /// platform at .25.
    /// </summary>
    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Radius * 2, .25f, Radius * 2), Substance.Wood, Round: true),
            new(Place.At(0, .25f, 0), new(2.2f, 3.6f, 2.2f), Substance.ThinWood, Round: true),
        ];
}
