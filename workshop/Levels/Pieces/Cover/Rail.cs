/*
 * Draws either a stone balustrade or an iron railing, both centred on the origin, and blocks with
 * one box as long as the rail.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An iron railing along x, 0.95 m high. Players must jump over it. It stops neither shots nor looks.</summary>
public sealed class Rail : Piece
{
    public float Length = 3;
    /// <summary>
    /// Changes more than the look: the stone version is thicker and stops everything, the iron one
    /// only people.
    /// </summary>
    public bool Stone;

    public override void Draw(Solid s, Level level)
    {
        float l = Length;
        if (Stone)
        {
            s.Paint(Mat.Plain, "#F0E2C8");
            s.Box(0, .09f, 0, l, .18f, .3f, .02f, "B");
            s.Box(0, .93f, 0, l, .11f, .28f, .025f);
            for (float x = -l / 2 + .2f; x < l / 2; x += .42f)
                s.Box(x, .525f, 0, .13f, .65f, .13f, 0, "TB");
            return;
        }
        s.Paint(Mat.Plain, "#2F3D44", .35f);
        s.Box(0, .93f, 0, l, .05f, .06f, .012f);
        s.Box(0, .1f, 0, l, .04f, .04f);
        // The gap is stretched so that bars stand exactly at both ends: a length of 3 gives n =
        // 18, so 19 bars 0.167 m apart.
        int n = (int)(l / .16f);
        for (int i = 0; i <= n; i++)
            s.Box(-l / 2 + i * l / n, .5f, 0, .022f, .84f, .022f, 0, "TB");
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(
                Matrix4x4.Identity,
                new(Length, .95f, Stone ? .3f : .08f),
                Stone ? Substance.Concrete : Substance.Metal,
                Stone ? Stops.All : Stops.People
            ),
        ];
}
