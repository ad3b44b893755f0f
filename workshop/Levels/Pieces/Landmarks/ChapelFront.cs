/*
 * Draws the front of a chapel from the wall outwards: the gabled slab, its buttresses and sloping
 * trim, then the door, the round window and a belfry on the peak. Most heights are fixed numbers
 * that must agree, such as 5.5 for the middle of the window in its frame, panes and centre. The
 * shape is a single box, so the door is only a picture of one to players.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>The front of a chapel on a wall: a gable with a round, coloured window and a bell above it.</summary>
public sealed class ChapelFront : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plaster, "#F3E8D2");
        s.Slab([new(-3.8f, -.1f), new(3.8f, -.1f), new(3.8f, 6.9f), new(0, 9.2f), new(-3.8f, 6.9f)], -.35f, .3f, .05f);
        s.Paint(Mat.Stone, "#D6BC92");
        foreach (float x in new[] { -3.55f, 3.55f })
        {
            s.Box(x, 3.3f, -.5f, .75f, 6.6f, .5f, .05f, "FB");
            s.Box(x, .5f, -.62f, .95f, 1, .62f, .05f, "FB");
        }
        s.Paint(Mat.Plain, TownPaint.Trim);
        foreach (int e in new[] { -1, 1 })
        {
            // The gable rises 2.3 over 3.8, which is a slope of about 31.2 degrees. The sign e
            // mirrors both position and tilt, and 4.7 is a little longer than the slope of 4.44,
            // so the trims meet at the peak.
            s.Push(Place.At(e * 1.95f, 8.12f, -.2f, 0, 0, e * -31.2f));
            s.Box(0, 0, 0, 4.7f, .22f, .6f, .04f);
            s.Pop();
        }
        var door = new Hole(-1.1f, 0, 2.2f, 3.4f, true);
        s.Push(Place.At(0, 0, -.36f));
        Masonry.Surround(s, door, .34f, .12f);
        Openings.Door(s, door, "#7A4F30");
        s.Paint(Mat.Stone, "#CDB795");
        s.Box(0, .06f, -.3f, 3.2f, .14f, .7f, .03f, "FB");
        s.Pop();
        s.Push(Place.At(0, 5.5f, -.36f, 0, -90));
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Lathe(24, false, new(1.25f, 0), new(1.25f, .12f), new(1.0f, .12f), new(.98f, 0));
        s.Pop();
        string[] glass = ["#D8643F", "#EDB548", "#2E8C8A", "#3F7FA6", "#D9457A", "#EDB548", "#2E8C8A", "#D8643F"];
        // Each pane spans an eighth of a turn less .07 radians, which leaves a thin bar of frame
        // between panes.
        for (int i = 0; i < 8; i++)
        {
            float a = i * MathF.PI / 4,
                b = a + MathF.PI / 4 - .07f;
            Vector3 P(float t, float r) => new(MathF.Cos(t) * r, 5.5f + MathF.Sin(t) * r, -.375f);
            s.Paint(Mat.Plain, glass[i], .8f);
            s.Poly(-Vector3.UnitZ, P(a, .3f), P(a, .98f), P((a + b) / 2, 1.0f), P(b, .98f), P(b, .3f));
        }
        s.Paint(Mat.Plain, "#EDB548", .8f);
        s.Ball(new(0, 5.5f, -.37f), new(.24f, .24f, .06f), 10, 6);
        s.Push(Place.At(0, 8.7f, -.1f));
        new Belfry().Draw(s, level);
        s.Pop();
    }

    /// <summary>
    /// The box ends at 6.6, so the upper gable and the belfry have no shape.
    /// </summary>
    public override IEnumerable<Shape> Shapes() => [new(Place.At(0, 0, -.2f), new(8, 6.6f, .9f), Substance.Plaster)];
}
