/*
 * Draws one of three things for a roof, chosen by Kind: a tank on four legs, a chimney with two
 * pipes, or a wooden frame with a flowering bush on it. Draw lowers the density of the shared
 * Solid first and restores it after the switch, so a case must leave by break and not by return.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A water tank, a chimney and a clothes line, for flat roofs.</summary>
public sealed class Rooftop : Piece
{
    /// <summary>
    /// Any number works, since the remainder picks the case: 4 gives the chimney. Negative
    /// remainders, as from -1, fall to the frame.
    /// </summary>
    public int Kind;

    public override void Draw(Solid s, Level level)
    {
        s.Density = .4f;
        switch (Kind % 3)
        {
            case 0:
                s.Paint(Mat.Plain, "#C8B79A");
                foreach (float x in new[] { -.5f, .5f })
                foreach (float z in new[] { -.5f, .5f })
                    s.Box(x, .35f, z, .08f, .7f, .08f, 0, "TB");
                s.Paint(Mat.Metal, "#7FA3A6", .2f);
                s.Push(Place.At(0, .7f, 0));
                s.Lathe(14, true, new(.8f, 0), new(.8f, 1.4f), new(.5f, 1.65f));
                s.Pop();
                break;
            case 1:
                s.Paint(Mat.Plaster, "#E9D3AC");
                s.Box(0, .8f, 0, .8f, 1.6f, .6f, .03f, "B");
                s.Paint(Mat.Roof, "#C8744C");
                s.Box(0, 1.68f, 0, 1, .14f, .8f, .03f);
                foreach (float x in new[] { -.2f, .2f })
                    s.Rod(new(x, 1.7f, 0), new(x, 2.1f, 0), .11f, .09f, 8);
                break;
            default:
                s.Paint(Mat.Wood, TownPaint.Wood);
                foreach (float x in new[] { -1.6f, 1.6f })
                foreach (float z in new[] { -1f, 1f })
                    s.Box(x, 1.15f, z, .12f, 2.3f, .12f, 0, "B");
                // Seven slats, .57 apart, run from -1.7 to 1.72 and so reach just past the posts
                // at 1.6.
                for (int i = 0; i < 7; i++)
                    s.Box(-1.7f + i * .57f, 2.36f, 0, .09f, .12f, 2.7f);
                Plants.Bush(s, new(.3f, 2.5f, 0), new(1.5f, .3f, 1.1f), 130, "#5F8F47", (int)s.Matrix.M41, .24f, "#D9457A", .3f);
                break;
        }
        s.Density = 1;
    }
}
