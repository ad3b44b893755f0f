using System.Net;

namespace Korvanth.Zenk.Server;

/// <summary>
/// The options for starting a backend. Permanent settings, such as the keys, are in <c>backend.json</c> in the data folder.
/// </summary>
public sealed record BackendOptions(string DataFolder)
{
    /// <summary>The number of players for whom ranked matches are made.</summary>
    public const int FullTeam = 5;

    public IPAddress[] Addresses { get; init; } = [IPAddress.Loopback, IPAddress.IPv6Loopback];

    public string SettingsPath => Path.Combine(DataFolder, "backend.json");
    public string AccountsPath => Path.Combine(DataFolder, "backend.db");

    /// <summary>0 selects any free port, see <see cref="BackendServer.Port"/>.</summary>
    public int Port { get; init; } = UsualPorts.Backend;

    /// <summary>The port for metrics. Null for none.</summary>
    public int? AnalyticsPort { get; init; }

    /// <summary>Creates the first <c>backend.json</c>.</summary>
    public Func<BackendSettings> FirstSettings { get; init; } = () => new BackendSettings();

    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public Random Dice { get; init; } = Random.Shared;
    public Action<LogLine>? Log { get; init; }
    public IPracticePlayers? PracticePlayers { get; init; }

    /// <summary>
    /// The number of players in each team of a ranked match. In test regions parties of any size can play against each other.
    /// </summary>
    public int RankedTeamSize { get; init; } = FullTeam;

    /// <summary>Bots trade on the market and appear in the game, so that a single player does not find both empty.</summary>
    public bool HasPracticeTraders { get; init; } = true;

    /// <summary>Null takes <see cref="BackendSettings.GoldPerDay"/>.</summary>
    public int? GoldPerDay { get; init; }

    /// <summary>A connection without any data for this time is closed.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(90);

    /// <summary>Measures that silence. It is another clock because <see cref="Clock"/> jumps by days in tests.</summary>
    public TimeProvider LineClock { get; init; } = TimeProvider.System;

    /// <summary>Only accepts players with the same major and minor version. Null accepts all.</summary>
    public string? GameVersion { get; init; }

    public int MaxPlayers { get; init; } = 192;

    /// <summary>A player who searches for a ranked match has two connections.</summary>
    public int MaxConnections { get; init; } = 256;
    public int MaxConnectionsPerAddress { get; init; } = 32;
}

/// <summary>
/// Starts bots for ranked searches without enough players. The game implements this interface with clients without a window.
/// </summary>
public interface IPracticePlayers
{
    /// <param name="conditions">The levels that the waiting players have selected.</param>
    void PlayersWanted(string profile, string[] conditions, int count);

    /// <summary>No further bots are started for these players.</summary>
    bool IsPractice(string playerId);

    /// <summary>The player's party is in that room.</summary>
    void PersonWanted(string room, PracticeAccount person);

    /// <summary>Opens a match that friends can join. It ends when nobody comes, or when players begin another one.</summary>
    void MatchWanted(PracticeAccount person);
}

/// <summary>The data with which a bot signs in.</summary>
/// <param name="Ticket">The ticket for the room server.</param>
/// <param name="Region">The region of the matches that they open, so that players can join them.</param>
public sealed record PracticeAccount(
    string Id,
    string Uid,
    string Name,
    string Ticket,
    string ClanTag,
    string ClanName,
    byte[]? Picture,
    string Region
);
