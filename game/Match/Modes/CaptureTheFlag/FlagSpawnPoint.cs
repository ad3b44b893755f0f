namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A team's base. The team's flag stands here, and the team has to bring the enemy's flag here.</summary>
public sealed class FlagSpawnPoint : Component
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
