namespace Korvanth.Rooms;

/// <summary>How a room is made. Times are in milliseconds.</summary>
public sealed class RoomOptions
{
    /// <summary>0: any number.</summary>
    public byte MaxPlayers;

    /// <summary>How long the place of a player who dropped out is kept.</summary>
    public int PlayerTtl;

    /// <summary>How long the room lives on when nobody is active in it.</summary>
    public int EmptyRoomTtl;

    public bool IsVisible = true;
    public bool IsOpen = true;

    /// <summary>Whether the players see each other's user ids.</summary>
    public bool PublishUserId = true;

    public Hashtable? Properties;

    /// <summary>The room properties that searches may ask for.</summary>
    public string[]? LobbyKeys;

    public string[]? Plugins;
}

public enum TypedLobbyKind : byte
{
    Default,

    /// <summary>Its rooms can be searched with a filter text.</summary>
    Sql,
}

public sealed record TypedLobby(string Name, TypedLobbyKind Kind)
{
    public static TypedLobby Default { get; } = new("", TypedLobbyKind.Default);
}

public sealed class RaiseEventOptions
{
    public ReceiverGroup Receivers;

    /// <summary>The numbers of the players who get the event, instead of a group. Empty: the server alone.</summary>
    public int[]? TargetPlayers;
}

public sealed class AuthenticationValues
{
    public string? UserId { get; set; }
}

public readonly record struct LinkStatistics(long BytesIn, long BytesOut, long PacketsIn, long PacketsOut, long PacketsLost);
