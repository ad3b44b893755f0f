namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Where a team spawns in modes with a single bomb site.</summary>
public sealed class SiteSpawn : Zone
{
    public SiteSpawn() => (Modes, High) = ("Escalation", 2);

    public string Kind = "A";
    public Side Side;

    /// <summary>The direction in which the players look, in degrees: 0 is north, 90 east.</summary>
    public float Facing;
}
