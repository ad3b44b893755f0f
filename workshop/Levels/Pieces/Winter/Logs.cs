/*
 * Stacks six-sided logs in rows between two posts, with colours and small shifts from Noise. The
 * seed comes from the pile's x in the level, so a pile looks the same each time it is drawn.
 * Shapes gives one box that grows with Length and Rows.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A pile of firewood along x. It is cover for crouching players.</summary>
public sealed class Logs : Piece
{
    private const float Thick = .19f;

    public float Length = 2.8f;
    public int Rows = 5;

    public override void Draw(Solid s, Level level)
    {
        int seed = (int)(s.Matrix.M41 * 10);
        for (int row = 0; row < Rows; row++)
        {
            // Odd rows have one log less and are centred too, so they lie over the gaps: 14, then
            // 13 logs for 2.8 m.
            int n = (int)(Length / Thick) - row % 2;
            for (int i = 0; i < n; i++)
            {
                float lot = Noise.Rnd(i, row, seed),
                    x = (i - (n - 1) / 2f) * Thick,
                    y = Thick * (.5f + row * .92f);
                s.Push(Place.At(x, y, (lot - .5f) * .06f, 0, 90));
                s.Paint(Mat.Wood, lot > .5f ? "#6E4B34" : "#7F5A40");
                s.Lathe(6, false, new(Thick / 2, -.2f), new(Thick / 2, .2f));
                s.Paint(Mat.Wood, lot > .3f ? "#D9B07A" : "#C79A63");
                // This inner log is thinner but 5 mm longer at each end, so only its pale cut
                // faces show.
                s.Lathe(6, true, new(Thick / 2 - .015f, -.205f), new(Thick / 2 - .015f, .205f));
                s.Pop();
            }
        }
        s.Paint(Mat.Wood, "#7A5434");
        foreach (float x in new[] { -Length / 2 - .03f, Length / 2 + .03f })
            s.Box(x, Rows * Thick * .5f, 0, .08f, Rows * Thick + .12f, .1f, .012f, "B");
    }

    /// <summary>
    /// Five rows give .9 m, close to the drawn top at .89 m.
    /// </summary>
    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Length, Rows * .18f, .38f), Substance.Wood)];
}
