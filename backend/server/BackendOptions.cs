using System.Net;

namespace Korvanth.Zenk.Server;

/// <summary>Options of whoever starts a backend. Permanent ones, such as the keys, are in the data folder's <c>backend.json</c>.</summary>
public sealed record BackendOptions(string DataFolder)
{
    public IPAddress[] Addresses { get; init; } = [IPAddress.Loopback, IPAddress.IPv6Loopback];

    public const int UsualAnalyticsPort = 9111;

    public string SettingsPath => Path.Combine(DataFolder, "backend.json");

    /// <summary>0 takes any free port; see <see cref="BackendServer.Port"/>.</summary>
    public int Port { get; init; } = 2222;

    /// <summary>Where the game sends its counters; null takes none.</summary>
    public int? AnalyticsPort { get; init; }

    /// <summary>Makes <c>backend.json</c> where there is none yet.</summary>
    public Func<BackendSettings> FirstSettings { get; init; } = () => new BackendSettings();

    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public Random Dice { get; init; } = Random.Shared;
    public Action<LogLine>? Log { get; init; }
    public IPracticePlayers? PracticePlayers { get; init; }

    /// <summary>Players on each side of a ranked match. In practice regions parties of any size play against each other.</summary>
    public int RankedTeamSize { get; init; } = 5;

    /// <summary>Without other people the market would be empty, and so would be the world.</summary>
    public bool HasPracticeTraders { get; init; } = true;

    /// <summary>After this long without a byte a connection is given up. Always real time.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(90);

    /// <summary>Players with another first or second number are refused; null takes all.</summary>
    public string? GameVersion { get; init; }

    public int MaxPlayers { get; init; } = 192;

    /// <summary>A player who searches a ranked match has two.</summary>
    public int MaxConnections { get; init; } = 256;
    public int MaxConnectionsPerAddress { get; init; } = 32;
}

/// <summary>Fills ranked searches that lack players. The game implements it with headless clients.</summary>
public interface IPracticePlayers
{
    /// <param name="conditions">The levels that those who wait would play.</param>
    void PlayersWanted(string profile, string[] conditions, int count);

    /// <summary>For them nobody else is called.</summary>
    bool IsPractice(string playerId);

    /// <summary>Their party plays in that room.</summary>
    void PersonWanted(string room, PracticeAccount person);

    /// <summary>Opens a match that friends can join. It ends when nobody comes, or when players begin another one.</summary>
    void MatchWanted(PracticeAccount person);
}

/// <summary>What a client needs to be one of the practice people.</summary>
/// <param name="Ticket">Signs this player in on the room server.</param>
public sealed record PracticeAccount(string Id, string Uid, string Name, string Ticket, string ClanTag, string ClanName, byte[]? Picture);
