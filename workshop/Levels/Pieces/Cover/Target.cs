/*
 * Draws a round target that faces -z on a wooden post, as four stacked discs, and gives it one
 * thin wooden box as its shape.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A target on a post, for shooting ranges.</summary>
public sealed class Target : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Wood, "#8A5A38");
        s.Box(0, .5f, .05f, .08f, 1, .08f, 0, "B");
        s.Push(Place.At(0, 1.35f, 0, 0, -90));
        string[] ring = ["#F3E9D6", TownPaint.Coral, "#F3E9D6", TownPaint.Coral];
        // The radii shrink from .46 to .115, and each disc ends .006 further out than the last, so
        // no two faces coincide.
        for (int i = 0; i < 4; i++)
        {
            s.Paint(Mat.Plain, ring[i]);
            s.Lathe(20, true, new(.46f - i * .115f, i == 0 ? 0 : .02f), new(.46f - i * .115f, .03f + i * .006f));
        }
        s.Pop();
    }

    public override IEnumerable<Shape> Shapes() => [new(Place.At(0, .85f, 0), new(.9f, 1, .06f), Substance.ThinWood)];
}
