using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>New players meet among themselves.</summary>
public enum SandboxFilter
{
    None = 0,
    True = 1,
    False = 2,
}

/// <summary>Who wants to play, and with whom.</summary>
public abstract class MatchmakingOptions
{
    /// <summary>The backend's id of the player; empty for guests.</summary>
    public string? UserId;
    public string PlayerName = "";

    /// <summary>Only rooms of the same lobby are found; empty: those of the same version of the game.</summary>
    public string? LobbyName;

    /// <summary>The player's party, or null.</summary>
    public string? LobbyId;
    public SandboxFilter SandboxFilter;
    public GameType GameType;

    /// <summary>Further properties of the player.</summary>
    public Hashtable? PlayerProperties;
}

/// <summary>A room that is known by its full name.</summary>
public sealed class JoinOptions(string roomName) : MatchmakingOptions
{
    public string RoomName { get; } = roomName;
}

/// <summary>A match that does not exist yet. Times are in milliseconds.</summary>
public sealed class CreateOptions(GameMode gameMode) : MatchmakingOptions
{
    public GameMode GameMode { get; } = gameMode != null ? gameMode : throw new ArgumentNullException(nameof(gameMode));

    /// <summary>One of them is drawn; empty: any of the mode.</summary>
    public LevelDefinition[] Levels = [];

    /// <summary>User ids for whom places are kept.</summary>
    public string[]? ExpectedPlayers;

    /// <summary>Which match of a chain it is.</summary>
    public int SessionId;

    /// <summary>Without the mode; empty for a new one.</summary>
    public string? RoomName;
    public int PlayerTtl;
    public int EmptyRoomTtl;

    /// <summary>Can be searched for.</summary>
    public Dictionary<string, object>? CustomProperties;
    public string[]? Plugins;
}

/// <summary>Any match of a mode that has places. Times are in milliseconds, for a room that has to be made.</summary>
public sealed class FindFilter(GameMode gameMode) : MatchmakingOptions
{
    public GameMode GameMode { get; } = gameMode != null ? gameMode : throw new ArgumentNullException(nameof(gameMode));

    /// <summary>Empty: any.</summary>
    public LevelDefinition[] Levels = [];

    /// <summary>User ids of the party that must find places too.</summary>
    public string[]? ExpectedPlayers;

    /// <summary>The player may be alone in the room at first.</summary>
    public bool SkipWaitForPlayers;

    /// <summary>Rather a new match than one that has been going on for long.</summary>
    public bool RecentlyStarted;
    public int PlayerTtl;
    public int EmptyRoomTtl;
}

/// <summary>The room in which the player is now.</summary>
public sealed record MatchmakingResult(string Region, string RoomName);
