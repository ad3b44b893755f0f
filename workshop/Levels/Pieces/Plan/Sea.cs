namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Water that players can see but not reach.</summary>
public sealed class Sea : Space
{
    public Sea() => (Paving, Floor, Quiet) = (Paving.Water, -2.6f, true);
}
