namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A team's base: here its flag stands, and here the other one must be brought.</summary>
public sealed class FlagSpawnPoint : Component
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
