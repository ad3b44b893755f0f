/*
 * Draws two pillars under a pointed gable, with a bell between them and a cross on top.
 * ChapelFront also calls Draw on a new instance, so it must work from the Solid's current place
 * alone.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A gable with a bell. It stands on top of a wall.</summary>
public sealed class Belfry : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plaster, TownPaint.White);
        foreach (float x in new[] { -1.15f, 1.15f })
            s.Box(x, 1.5f, .3f, .7f, 3, .7f, .04f, "B");
        s.Box(0, .4f, .3f, 1.7f, .8f, .7f, .02f, "BRL");
        s.Slab([new(-1.6f, 2.9f), new(1.6f, 2.9f), new(1.6f, 3.2f), new(0, 4.5f), new(-1.6f, 3.2f)], -.1f, .7f, .05f);
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Box(0, .05f, .3f, 3.5f, .2f, 1, .04f);
        s.Paint(Mat.Plain, "#C08A3A", .6f);
        s.Push(Place.At(0, 1.35f, .3f));
        s.Lathe(14, false, new(.52f, 0), new(.44f, .2f), new(.33f, .7f), new(.2f, .95f), new(.02f, 1.0f));
        // The rod hangs the bell: with the push it ends at 2.95, just inside the gable that starts
        // at 2.9.
        s.Rod(new(0, .95f, 0), new(0, 1.6f, 0), .05f, .05f, 6);
        s.Pop();
        s.Rod(new(0, 4.4f, .3f), new(0, 5.4f, .3f), .04f, .04f, 6);
        s.Rod(new(-.3f, 5.05f, .3f), new(.3f, 5.05f, .3f), .04f, .04f, 6);
    }
}
