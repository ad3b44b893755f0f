namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Tram rails along z, level with the ground. There is no snow on them.</summary>
public sealed class Rails : Piece
{
    private const float Gauge = 1.1f;

    public float Length = 10;

    public override void Draw(Solid s, Level level)
    {
        foreach (float x in new[] { -Gauge / 2, Gauge / 2 })
        {
            s.Paint(Mat.Stone, "#6E7480", .61f);
            s.Box(x, 0, 0, .3f, .016f, Length, 0, "BFNRL");
            s.Paint(Mat.Plain, "#C3CCD6", .9f);
            s.Box(x, .004f, 0, .07f, .02f, Length, 0, "BFN");
        }
    }
}
