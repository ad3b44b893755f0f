namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An area where the winter hat can lie at the start of a match. Both teams should need the same time to reach it.</summary>
public sealed class HatZone : Zone
{
    public HatZone() => High = 2;
}
