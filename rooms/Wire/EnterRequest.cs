/*
 * Carries what a client sends to get into a room, from Write on one side to Read on the other. The
 * kind comes first, then the fields that all requests share, and then a tail that depends on the
 * kind: room options, the numbers for a return, or the wishes for a random room. A plain Join has
 * no tail. The fields are not labelled, so Write and Read must change together and keep the same
 * order. Read does not apply the limits of IsModest; that is left to the caller.
 */
namespace Korvanth.Rooms.Wire;

/// <summary>A request to create or join a room.</summary>
internal sealed record EnterRequest(EnterKind Kind, string? Name, TypedLobby Lobby, Hashtable OwnTable)
{
    private const int MaxExpected = 64;

    public string[] ExpectedUsers { get; init; } = [];
    public RoomOptions Options { get; init; } = new();

    // For the way back after a lost connection. 0 if the client no longer knows what has happened in the room.
    public int Visit { get; init; }
    public int Received { get; init; }
    public int Sent { get; init; }

    // For a random room:
    public Hashtable Wanted { get; init; } = [];
    public byte WantedMaxPlayers { get; init; }
    public string? Filter { get; init; }

    public void Write(ByteWriter to)
    {
        to.Byte((byte)Kind);
        to.Text(Name);
        to.Text(Lobby.Name);
        to.Byte((byte)Lobby.Kind);
        ValueCodec.WriteTable(to, OwnTable);
        WriteTexts(to, ExpectedUsers);
        // For other kinds the options are not sent, and the reader keeps the default ones.
        if (Kind is EnterKind.Create or EnterKind.JoinOrCreate)
        {
            to.Byte(Options.MaxPlayers);
            // A negative time is sent as 0, since Packed would turn it into a huge number of five
            // bytes.
            to.Packed(Math.Max(0, Options.PlayerTtl));
            to.Packed(Math.Max(0, Options.EmptyRoomTtl));
            to.Bool(Options.IsVisible);
            to.Bool(Options.IsOpen);
            to.Bool(Options.PublishUserId);
            // Null is sent as an empty table or list, so after reading these three are empty
            // rather than null.
            ValueCodec.WriteTable(to, Options.Properties ?? []);
            WriteTexts(to, Options.LobbyKeys ?? []);
            WriteTexts(to, Options.Plugins ?? []);
        }
        if (Kind == EnterKind.Rejoin)
        {
            to.Packed(Visit);
            to.Packed(Received);
            to.Packed(Sent);
        }
        if (Kind == EnterKind.Random)
        {
            ValueCodec.WriteTable(to, Wanted);
            to.Byte(WantedMaxPlayers);
            to.Text(Filter);
        }
    }

    public static EnterRequest Read(ref ByteReader from, IPlayerDirectory players)
    {
        var kind = (EnterKind)from.Byte();
        // The values of the enum run from 0 without gaps, so one comparison finds the unknown
        // ones. Such a kind matches no branch below, and no tail is read for it.
        if (kind > EnterKind.Random)
            from.Fail();
        var name = from.Text();
        var lobby = new TypedLobby(from.Text() ?? "", (TypedLobbyKind)from.Byte());
        var own = ValueCodec.ReadTable(ref from, players);
        var request = new EnterRequest(kind, name, lobby, own) { ExpectedUsers = ReadTexts(ref from) };
        // C# runs initializers from top to bottom, so the order of these properties is the order
        // of the bytes and must follow Write. Times above Protocol.MaxTtl are cut to it here,
        // whatever the client has sent.
        if (kind is EnterKind.Create or EnterKind.JoinOrCreate)
            return request with
            {
                Options = new RoomOptions
                {
                    MaxPlayers = from.Byte(),
                    PlayerTtl = Math.Min(from.Packed(), Protocol.MaxTtl),
                    EmptyRoomTtl = Math.Min(from.Packed(), Protocol.MaxTtl),
                    IsVisible = from.Bool(),
                    IsOpen = from.Bool(),
                    PublishUserId = from.Bool(),
                    Properties = ValueCodec.ReadTable(ref from, players),
                    LobbyKeys = ReadTexts(ref from),
                    Plugins = ReadTexts(ref from),
                },
            };
        // Here and in the next branch, the order of the assignments is again the order of the
        // bytes.
        if (kind == EnterKind.Rejoin)
            return request with { Visit = from.Packed(), Received = from.Packed(), Sent = from.Packed() };
        if (kind == EnterKind.Random)
            return request with { Wanted = ValueCodec.ReadTable(ref from, players), WantedMaxPlayers = from.Byte(), Filter = from.Text() };
        return request;
    }

    /// <summary>The request is small enough to be forwarded to everybody in the room.</summary>
    public bool IsModest =>
        (Name?.Length ?? 0) <= Protocol.MaxName
        && ExpectedUsers.Length <= MaxExpected
        && Array.TrueForAll(ExpectedUsers, user => user.Length <= Protocol.MaxName)
        && ValueCodec.SizeOf(OwnTable) <= Protocol.MaxPlayerTable
        && ValueCodec.SizeOf(Options.Properties) <= Protocol.MaxRoomTable;

    private static void WriteTexts(ByteWriter to, string[] texts)
    {
        to.Packed(texts.Length);
        foreach (var text in texts)
            to.Text(text);
    }

    private static string[] ReadTexts(ref ByteReader from)
    {
        // Even a null or empty text takes one byte for its size, hence the 1. Null entries come
        // back as empty texts.
        var texts = new string[from.Count(1)];
        for (var i = 0; i < texts.Length; i++)
            texts[i] = from.Text() ?? "";
        return texts;
    }
}
