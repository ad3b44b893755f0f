using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Separates new players from experienced ones.</summary>
public enum SandboxFilter
{
    None = 0,
    True = 1,
    False = 2,
}

/// <summary>Options that all kinds of matchmaking have in common.</summary>
public abstract class MatchmakingOptions
{
    /// <summary>The player's id at the backend. Empty for guests.</summary>
    public string? UserId;
    public string PlayerName = "";

    /// <summary>Only rooms with the same lobby name are found. If it is empty, the game's version is used.</summary>
    public string? LobbyName;

    /// <summary>The id of the player's party, or null.</summary>
    public string? LobbyId;
    public SandboxFilter SandboxFilter;
    public GameType GameType;

    /// <summary>Additional properties of the player in the room.</summary>
    public Hashtable? PlayerProperties;
}

/// <summary>Options for joining a known room.</summary>
public sealed class JoinOptions(string roomName) : MatchmakingOptions
{
    public string RoomName { get; } = roomName;
}

/// <summary>Options for creating a room. Times are in milliseconds.</summary>
public sealed class CreateOptions(GameMode gameMode) : MatchmakingOptions
{
    public GameMode GameMode { get; } = gameMode != null ? gameMode : throw new ArgumentNullException(nameof(gameMode));

    /// <summary>The possible maps. One of them is chosen at random. Empty means any map of the mode.</summary>
    public LevelDefinition[] Levels = [];

    /// <summary>The ids of players whose places are reserved.</summary>
    public string[]? ExpectedPlayers;

    /// <summary>The number of the match if several matches follow each other.</summary>
    public int SessionId;

    /// <summary>The name without the mode. If it is empty, a new name is created.</summary>
    public string? RoomName;
    public int PlayerTtl;
    public int EmptyRoomTtl;

    /// <summary>Additional properties of the room, which searches can use.</summary>
    public Dictionary<string, object>? CustomProperties;
    public string[]? Plugins;
}

/// <summary>Options for finding a room. The times, in milliseconds, are used if a new room has to be created.</summary>
public sealed class FindFilter(GameMode gameMode) : MatchmakingOptions
{
    public GameMode GameMode { get; } = gameMode != null ? gameMode : throw new ArgumentNullException(nameof(gameMode));

    /// <summary>The accepted maps. Empty means any map.</summary>
    public LevelDefinition[] Levels = [];

    /// <summary>The ids of party members, who need places too.</summary>
    public string[]? ExpectedPlayers;

    /// <summary>If true, the search ends even if nobody else is in the room yet.</summary>
    public bool SkipWaitForPlayers;

    /// <summary>If true, matches that started a while ago are ignored.</summary>
    public bool RecentlyStarted;
    public int PlayerTtl;
    public int EmptyRoomTtl;
}

/// <summary>The room that the player has joined.</summary>
public sealed record MatchmakingResult(string Region, string RoomName);
