namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A team's base. Its own flag stands here, and the enemy's flag must be brought here.</summary>
public sealed class FlagSpawnPoint : Component
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
