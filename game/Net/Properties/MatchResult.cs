namespace Korvanth.Vashmere.Networking;

/// <summary>The result of a match between teams.</summary>
/// <param name="team"><c>Team.None</c> for a draw.</param>
public sealed class MatchResult(bool isDraw, bool isGiveUp, Team team)
{
    public bool IsDraw { get; } = isDraw;

    /// <summary>Whether the other team has given up.</summary>
    public bool IsGiveUp { get; } = isGiveUp;
    public Team Team { get; } = team;

    public static MatchResult Draw() => new(true, false, Team.None);

    public static MatchResult ForTeam(Team team) => new(false, false, team);
}
