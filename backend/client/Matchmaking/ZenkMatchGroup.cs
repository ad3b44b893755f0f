namespace Korvanth.Zenk.Matchmaking;

/// <param name="Online">The player is connected to the matchmaking service.</param>
/// <param name="Confirmed">The player has accepted the match.</param>
/// <param name="ClanId">Empty without a clan.</param>
public sealed record ZenkMatchmakingPlayer(string Id, string Name, bool Online, bool Confirmed, string ClanId);

/// <summary>Players who have searched together.</summary>
public sealed class ZenkGroup(List<ZenkMatchmakingPlayer> players)
{
    public List<ZenkMatchmakingPlayer> Players { get; } = players;

    public List<ZenkMatchmakingPlayer> GetOfflinePlayers() => Players.FindAll(player => !player.Online);

    public List<ZenkMatchmakingPlayer> GetConfirmedPlayers() => Players.FindAll(player => player.Confirmed);

    public List<ZenkMatchmakingPlayer> GetNotConfirmedPlayers() => Players.FindAll(player => !player.Confirmed);
}

public sealed class ZenkTeamGroup(List<ZenkGroup> groups)
{
    public List<ZenkGroup> Groups { get; } = groups;
}

/// <summary>A match that was found.</summary>
/// <param name="filterCondition">The level of the match. All players have selected it.</param>
public sealed class ZenkMatchGroup(List<ZenkTeamGroup> teams, string filterCondition)
{
    public string FilterCondition { get; } = filterCondition;

    public int GetPlayersCount() => teams.Sum(team => team.Groups.Sum(group => group.Players.Count));

    public int GetConfirmedPlayersCount() => teams.Sum(team => team.Groups.Sum(group => group.Players.Count(player => player.Confirmed)));
}
