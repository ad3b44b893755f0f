/*
 * Draws the tower in local metres from the ground up: shaft, foot and cornices, then four equal
 * faces, then a domed top with a spire. Paint sets the material for the shapes after it, so each
 * Paint call must stay ahead of its shapes, and each Push needs its Pop. Shapes gives a much
 * simpler solid: one box, without the cornices and the spire.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A clock tower, 4.4 m wide. It is visible from most of the level.</summary>
public sealed class Tower : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plaster, TownPaint.White);
        s.Box(0, 6.6f, 0, 4.2f, 13.2f, 4.2f, .05f, "BT");
        s.Paint(Mat.Stone, "#D6BC92");
        s.Box(0, .55f, 0, 4.4f, 1.1f, 4.4f, .05f, "B");
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Box(0, 1.14f, 0, 4.5f, .12f, 4.5f, .03f, "B");
        foreach (float y in new[] { 6.4f, 9.2f, 13.2f })
            s.Box(0, y, 0, 4.8f, .34f, 4.8f, .07f);
        // Each pass turns a quarter further and then moves 2.1 m out, half of the 4.2 m shaft, so
        // z = 0 is the wall and negative z lies in front of it. The two Pops at the end undo both
        // moves.
        for (int i = 0; i < 4; i++)
        {
            s.Push(Place.At(0, 0, 0, i * 90));
            s.Push(Place.At(0, 0, -2.1f));
            var w = new Hole(-.55f, 2, 1.1f, 1.7f, false, .03f);
            s.Paint(Mat.Plain, TownPaint.Trim);
            Masonry.Surround(s, w, .2f, .07f, true);
            s.Push(Place.At(0, 0, -.04f));
            Openings.Window(s, w, i % 2 == 0 ? TownPaint.Teal : TownPaint.Blue, i);
            s.Pop();
            s.Paint(Mat.Plain, "#F6EBD6");
            // The tilt of -90 degrees turns the upright axis of the lathe out of the wall, so the
            // disc becomes a clock face.
            s.Push(Place.At(0, 7.8f, -.02f, 0, -90));
            s.Lathe(20, true, new(1.05f, 0), new(1.05f, .07f));
            s.Paint(Mat.Plain, "#D9A441", .6f);
            s.Lathe(20, false, new(1.05f, 0), new(1.16f, .02f), new(1.16f, .1f), new(1.03f, .1f));
            s.Pop();
            s.Paint(Mat.Plain, "#2E3C44");
            s.Box(0, 8.15f, -.12f, .09f, .75f, .02f);
            s.Box(.26f, 7.8f, -.12f, .58f, .08f, .02f);
            // The marks are .5236 rad or 30 degrees apart: k = 3 gives x = .88 at the height of
            // the centre, 7.8 m.
            for (int k = 0; k < 12; k++)
                s.Box(MathF.Sin(k * .5236f) * .88f, 7.8f + MathF.Cos(k * .5236f) * .88f, -.105f, .06f, .06f, .02f);
            foreach (float x in new[] { -.8f, .8f })
                s.Box(x, 11.2f, 0, .8f, 2.3f, .06f, 0, "F");
            s.Box(0, 5.1f, 0, .6f, 1.1f, .06f, 0, "F");
            s.Pop();
            s.Pop();
        }
        s.Push(Place.At(0, 13.3f, 0));
        s.Paint(Mat.Plaster, TownPaint.White);
        s.Lathe(8, false, new(1.75f, 0), new(1.75f, 2.2f));
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Lathe(8, true, new(2.05f, 2.2f), new(2.05f, 2.5f));
        s.Paint(Mat.Roof, "#3E9A98", .25f);
        s.Lathe(16, false, new(1.9f, 2.5f), new(1.86f, 3.0f), new(1.65f, 3.6f), new(1.25f, 4.15f), new(.7f, 4.55f), new(.12f, 4.75f));
        s.Paint(Mat.Plain, "#D9A441", .8f);
        s.Rod(new(0, 4.7f, 0), new(0, 6.1f, 0), .07f, .02f, 6);
        s.Ball(new(0, 5.2f, 0), new(.2f), 8, 5);
        s.Pop();
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(4.4f, 14, 4.4f), Substance.Brick)];
}
