namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Solid mass: everything starts as houses, and open places are cut out of them.</summary>
public sealed class House : PlanPiece
{
    public string Paint = "White";
    public string Trim = "Teal"; // shutters and doors
    public float Height = 7;
    public bool Plain; // no windows
    public bool Merlons;

    /// <summary>Posts and beams show in its upper storeys, and its roof is steep.</summary>
    public bool Timber;
    public int Seed;
}
