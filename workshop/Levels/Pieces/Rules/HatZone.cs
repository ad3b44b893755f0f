namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Where the winter hat may lie when a match begins: open ground that both sides reach in the same time.</summary>
public sealed class HatZone : Zone
{
    public HatZone() => High = 2;
}
