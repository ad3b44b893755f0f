namespace Korvanth.Rooms.Wire;

/// <summary>The first byte of each message from a client.</summary>
internal enum ToServer : byte
{
    SignIn = 1,
    Clock,
    JoinLobby,
    Enter,
    Leave,

    /// <summary>All reliable items of one frame, each with kind, length and content.</summary>
    Items,

    /// <summary>The latest state of the client's views, and its unreliable events.</summary>
    Streams,
}

/// <summary>The first byte of each message from the server.</summary>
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

    /// <summary>The client is back after a lost connection. The items that it has missed follow.</summary>
    Continued,
}

/// <summary>The kinds of reliable items. The server gives each item a number, and every client applies them in this order.</summary>
internal enum ItemKind : byte
{
    /// <summary>The item was for another player.</summary>
    None,
    RoomProperties,
    PlayerProperties,

    /// <summary>The server's values for refused changes.</summary>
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

    /// <summary>A kept call did not count, so players who join later must ignore it.</summary>
    TakeBack,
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
    /// <summary>Must be the same on both sides. With another one, the game also needs another version, in Directory.Build.props.</summary>
    public const int Version = 5;

    public const int MaxCall = 32 << 10;
    public const int MaxPlayerTable = 24 << 10;
    public const int MaxMessage = 512 << 10;
    public const int MaxRoomTable = 1 << 20;

    /// <summary>The greatest length of names and user ids, in characters.</summary>
    public const int MaxName = 256;

    /// <summary>
    /// After so many milliseconds without a sign of life, the server replaces the master client. A client that hears nothing stops acting as
    /// master client earlier, so that two never decide at once.
    /// </summary>
    public const int MasterSilenceMs = 4000,
        MasterDoubtMs = 2500;

    /// <summary>The longest time for which a place or an empty room is kept, in milliseconds.</summary>
    public const int MaxTtl = 10 * 60 * 1000;

    /// <summary>The limit for unreliable messages in bytes, so that each fits into one datagram.</summary>
    public const int MaxUnreliable = 1150;

    /// <summary>The limit for one stream entry, so that its header also fits into the datagram.</summary>
    public const int MaxStreamEntry = MaxUnreliable - 30;

    /// <summary>So many of the latest stream items are remembered on both sides. Later ones can be sent as differences from them.</summary>
    public const int RememberedStreams = 128;

    /// <summary>The clock of a room starts with this value, so that 0 can mean "never".</summary>
    public const double FirstSecond = 1000;

    public static double ToRoomTime(uint milliseconds) => FirstSecond + milliseconds / 1000.0;
}

/// <summary>The header of each item from the server.</summary>
/// <param name="Time">Milliseconds on the room's clock.</param>
/// <param name="Sender">The id of a player. 0 for the server.</param>
/// <param name="IsFromMaster">The sender was the master client when the server forwarded the item.</param>
/// <param name="Team">The sender's team at that time. 0 if there was none, or if the item is no call.</param>
/// <param name="Place">The last position of the sender's character at that time. Null if there was none, or if the item is no call.</param>
internal readonly record struct ItemHeader(int Number, uint Time, int Sender, bool IsFromMaster, byte Team, Vector3? Place)
{
    private const int MasterMark = 1;
    private const int PlaceMark = 2;
    private const int TeamShift = 2;
    private const int LastTeam = 3;
    private const int MarkBits = 4;

    /// <summary>An accuracy of some centimetres is enough, and levels are smaller than four kilometres.</summary>
    private const float StepsPerMetre = 8;

    public void Write(ByteWriter to)
    {
        to.Packed(Number);
        to.Int32((int)Time);
        // Only test rooms let players write other numbers than those of teams.
        var team = Team > LastTeam ? 0 : Team;
        to.Packed(Sender << MarkBits | team << TeamShift | (Place != null ? PlaceMark : 0) | (IsFromMaster ? MasterMark : 0));
        if (Place is not { } place)
            return;
        to.Int16(ToSteps(place.X));
        to.Int16(ToSteps(place.Y));
        to.Int16(ToSteps(place.Z));
    }

    public static ItemHeader Read(ref ByteReader from)
    {
        var (number, time, marks) = (from.Packed(), (uint)from.Int32(), from.Packed());
        var place = (marks & PlaceMark) == 0 ? (Vector3?)null : new Vector3(from.Int16(), from.Int16(), from.Int16()) / StepsPerMetre;
        return new(number, time, marks >> MarkBits, (marks & MasterMark) != 0, (byte)(marks >> TeamShift & LastTeam), place);
    }

    private static short ToSteps(float metres) => (short)Math.Clamp(metres * StepsPerMetre, short.MinValue, short.MaxValue);
}
