/*
 * Draws a rock with a tapering, banded tower, a lamp room and a roof, all at a low density that is
 * set back to 1 at the end for whatever is drawn next.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A lighthouse on a rock in the sea, white with coral bands.</summary>
public sealed class Lighthouse : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Density = .15f;
        s.Paint(Mat.Stone, "#A58F78");
        s.Lathe(11, false, new(13, -1), new(11, 1.2f), new(6.5f, 3), new(4, 3.6f), new(.1f, 3.7f));
        // Each band starts with the radius and height at which the last one ended. The fifth ends
        // at 19, where the gallery begins.
        for (int i = 0; i < 5; i++)
        {
            s.Paint(Mat.Plain, i % 2 == 0 ? "#F3E9D6" : TownPaint.Coral);
            s.Lathe(16, false, new(2.6f - i * .22f, 3 + i * 3.2f), new(2.38f - i * .22f, 6.2f + i * 3.2f));
        }
        s.Paint(Mat.Plain, "#F3E9D6");
        s.Lathe(16, true, new(2.1f, 19), new(2.1f, 19.4f));
        s.Paint(Mat.Plain, "#3A4B55", .8f);
        s.Lathe(10, false, new(1.1f, 19.4f), new(1.1f, 21.4f));
        s.Paint(Mat.Plain, TownPaint.Coral);
        s.Lathe(12, true, new(1.5f, 21.4f), new(1.2f, 22.2f), new(.1f, 23.1f));
        s.Density = 1;
    }
}
