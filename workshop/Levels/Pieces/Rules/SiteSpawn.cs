namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Where a side begins when only one site is played for.</summary>
public sealed class SiteSpawn : Zone
{
    public SiteSpawn() => (Modes, High) = ("Escalation", 2);

    public string Kind = "A";
    public Side Side;

    /// <summary>Where its players look, in quarters of a turn: 0 north, 90 east.</summary>
    public float Facing;
}
