namespace Korvanth.Rooms.Wire;

/// <summary>The first byte of every message from a client.</summary>
internal enum ToServer : byte
{
    SignIn = 1,
    Clock,
    JoinLobby,
    Enter,
    Leave,

    /// <summary>All that a client wrote in one frame: kind, length and content of each item.</summary>
    Items,

    /// <summary>The newest state of own views and unreliable events.</summary>
    Streams,
}

/// <summary>The first byte of every message from the server.</summary>
internal enum ToClient : byte
{
    SignedIn = 1,
    Clock,
    JoinedLobby,
    Refused,
    Entered,
    Left,

    /// <summary>Numbered items in the room's order.</summary>
    Items,
    Streams,
}

/// <summary>What can be done in a room. The server gives every item a number, and every client applies them in that order.</summary>
internal enum ItemKind : byte
{
    /// <summary>The number went to an item for somebody else.</summary>
    None,
    RoomProperties,
    PlayerProperties,

    /// <summary>The server's values in place of those that it refused.</summary>
    RoomSetBack,
    PlayerSetBack,
    Event,
    Create,
    CreationRefused,
    Destroy,
    Call,
    PlayerJoined,
    PlayerBack,
    PlayerInactive,
    PlayerLeft,
    Master,
}

internal enum EnterKind : byte
{
    Create,
    JoinOrCreate,
    Join,
    Rejoin,
    Random,
}

internal static class Protocol
{
    /// <summary>Both sides must have the same.</summary>
    public const int Version = 1;

    public const int MaxCall = 32 << 10;
    public const int MaxPlayerTable = 24 << 10;
    public const int MaxMessage = 512 << 10;
    public const int MaxRoomTable = 1 << 20;

    /// <summary>Letters of a room's name, a user's id and the like.</summary>
    public const int MaxName = 256;

    /// <summary>Milliseconds for which a player's place or an empty room is kept at most.</summary>
    public const int MaxTtl = 10 * 60 * 1000;

    /// <summary>Unreliable messages stay below this, so that each fits into one datagram.</summary>
    public const int MaxUnreliable = 1150;

    /// <summary>One entry of a stream, so that its header fits into the datagram, too.</summary>
    public const int MaxStreamEntry = MaxUnreliable - 30;

    /// <summary>The clock of a room begins here, so that 0 can mean "never".</summary>
    public const double FirstSecond = 1000;

    public static double ToRoomTime(uint milliseconds) => FirstSecond + milliseconds / 1000.0;
}

/// <summary>Stands before each item that the server sends.</summary>
/// <param name="Time">Milliseconds of the room's clock.</param>
/// <param name="Sender">A player's number; 0 is the server.</param>
internal readonly record struct ItemHeader(int Number, uint Time, int Sender)
{
    public void Write(ByteWriter to)
    {
        to.Packed(Number);
        to.Int32((int)Time);
        to.Packed(Sender);
    }

    public static ItemHeader Read(ref ByteReader from) => new(from.Packed(), (uint)from.Int32(), from.Packed());
}
