namespace Korvanth.Rooms;

/// <summary>The options of a new room. Times are in milliseconds.</summary>
public sealed class RoomOptions
{
    /// <summary>0 for no limit.</summary>
    public byte MaxPlayers;

    /// <summary>How long the place of an inactive player is kept.</summary>
    public int PlayerTtl;

    /// <summary>How long an empty room is kept.</summary>
    public int EmptyRoomTtl;

    public bool IsVisible = true;
    public bool IsOpen = true;

    /// <summary>Players can see each other's user ids.</summary>
    public bool PublishUserId = true;

    public Hashtable? Properties;

    /// <summary>The room properties that searches can use.</summary>
    public string[]? LobbyKeys;

    public string[]? Plugins;
}

public enum TypedLobbyKind : byte
{
    Default,

    /// <summary>Its rooms can be searched with a filter.</summary>
    Sql,
}

public sealed record TypedLobby(string Name, TypedLobbyKind Kind)
{
    public static TypedLobby Default { get; } = new("", TypedLobbyKind.Default);
}

public sealed class RaiseEventOptions
{
    public ReceiverGroup Receivers;

    /// <summary>The players who receive the event, instead of a group. Empty for the server alone.</summary>
    public int[]? TargetPlayers;
}

public sealed class AuthenticationValues
{
    public string? UserId { get; set; }
}

public readonly record struct LinkStatistics(long BytesIn, long BytesOut, long PacketsIn, long PacketsOut, long PacketsLost);
