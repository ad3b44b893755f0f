using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A solid part of the plan. Open spaces are cut out of houses.</summary>
public sealed class House : PlanPiece
{
    public TownPaint Paint = TownPaint.White;
    public TownPaint Trim = TownPaint.Teal; // the colour of shutters and doors
    public float Height = 7;
    public bool Plain; // without windows
    public bool Merlons;

    /// <summary>Whether the upper storeys are half-timbered and the roof is steep.</summary>
    public bool Timber;
    public int Seed;
}
