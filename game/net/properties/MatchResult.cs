namespace Korvanth.Vashmere.Networking;

/// <summary>How a match between teams has ended.</summary>
/// <param name="team"><c>Team.None</c> for a draw.</param>
public sealed class MatchResult(bool isDraw, bool isGiveUp, Team team)
{
    public bool IsDraw { get; } = isDraw;

    /// <summary>The other side has given up.</summary>
    public bool IsGiveUp { get; } = isGiveUp;
    public Team Team { get; } = team;

    public static MatchResult Draw() => new(true, false, Team.None);

    public static MatchResult ForTeam(Team team) => new(false, false, team);
}
