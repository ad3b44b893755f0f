/*
 * Takes a client from its sign-in to a place in a room. SignIn checks the message, Identify
 * settles the user id, and Welcome ends older connections of the same user. BeginEntering then
 * leads through Enter to TryEnter, which passes random searches on to EnterRandom. Sign-in and
 * entering can wait for answers, and IsAsking marks the connection meanwhile. The connections and
 * rooms are shared with the server and can change during a wait, so TryEnter tests the room again
 * afterwards.
 */
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>Decides who may join, and finds a room for them.</summary>
internal sealed class Reception(
    RoomServer server,
    List<Connection> connections,
    Dictionary<(string Version, string Name), ServerRoom> rooms
)
{
    private const string GuestPrefix = "guest-";

    /// <summary>Empty rooms of one user. If there are more, the oldest is closed.</summary>
    private const int MaxDesertedRooms = 5;

    /// <summary>Returns false if the message is invalid.</summary>
    public bool SignIn(Connection from, ref ByteReader reader)
    {
        // The version is judged before the rest is read, since another version may lay out the
        // rest differently. A failed read is not taken for a wrong version; the test further down
        // reports it.
        var version = reader.Int32();
        if (!reader.Failed && version != Protocol.Version)
        {
            // The result true means that the message was valid, not that the client got in.
            from.Link.Close(DisconnectCause.Failure);
            return true;
        }
        var gameVersion = reader.Text() ?? "";
        var (userId, ticket) = (reader.Text(), reader.Text());
        var isPractice = reader.Bool();
        var askedAt = reader.Double();
        // A second sign-in counts as invalid, both after the first has succeeded and while it is
        // still being answered.
        if (reader.Failed || from.UserId != null || from.IsAsking || Math.Max(gameVersion.Length, userId?.Length ?? 0) > Protocol.MaxName)
            return false;
        if (server.PlayerCount >= server.Options.MaxClients)
        {
            from.Link.Close(DisconnectCause.ServerUserLimit);
            return true;
        }
        from.GameVersion = gameVersion;
        // Only clients in this process can be bots.
        from.IsPractice = isPractice && from.Link.IsFromThisProcess;
        // Set before the wait begins, so that the test above refuses another sign-in meanwhile.
        from.IsAsking = true;
        server.Run(async () =>
        {
            var (user, refusal) = await Identify(from, userId, ticket);
            from.IsAsking = false;
            if (user == null)
                from.Link.Close(refusal);
            else
                Welcome(from, user, askedAt);
        });
        return true;
    }

    /// <summary>
    /// The id comes from the backend only if there are both a ticket and a backend; everything else
    /// takes the guest route. A null id means failure, and only then does the refusal count.
    /// </summary>
    private async Task<(string? UserId, DisconnectCause Refusal)> Identify(Connection from, string? userId, string? ticket)
    {
        if (string.IsNullOrEmpty(ticket) || server.Options.Backend == null)
            return server.Options.AllowGuests || from.Link.IsFromThisProcess
                ? (Greet(userId), default)
                : (null, DisconnectCause.InvalidAuthentication);
        var user = await server.Options.Backend.Authenticate(ticket);
        if (user == null)
            return (null, DisconnectCause.TicketExpired);
        // The client may leave its id out, but one that it names must be the ticket's.
        return user.IsBanned || !string.IsNullOrEmpty(userId) && userId != user.Id
            ? (null, DisconnectCause.InvalidAuthentication)
            : (user.Id, default);
    }

    /// <summary>With accounts, guests get ids that no account can have.</summary>
    private string Greet(string? userId)
    {
        if (string.IsNullOrEmpty(userId))
            return $"{GuestPrefix}{Guid.NewGuid():N}";
        // Players who return or follow the others into the next match keep their id.
        var isKnown = server.Options.Backend == null || userId.StartsWith(GuestPrefix, StringComparison.Ordinal);
        // With a backend, "u7" becomes "guest-u7", and "guest-u7" stays the same when it comes
        // back.
        return isKnown ? userId : GuestPrefix + userId;
    }

    private void Welcome(Connection connection, string userId, double askedAt)
    {
        // Each user has one connection. A new one replaces the old one.
        foreach (var older in connections)
            if (older != connection && older.UserId == userId)
            {
                // Connection.Enter and Leave change Member and Room together, so a member implies
                // a room.
                if (older.Member is { } member)
                    older.Room!.Drop(member);
                older.UserId = null;
                older.Link.Close(DisconnectCause.ServerLogic);
            }
        connection.UserId = userId;
        // The id goes back to the client because guests may get a new or prefixed one.
        connection.Send(
            ToClient.SignedIn,
            to =>
            {
                to.Text(userId);
                server.WriteTime(to, askedAt);
            }
        );
    }

    /// <summary>The match rules may take some time to answer. The client waits.</summary>
    public void BeginEntering(Connection from, EnterRequest request) => server.Run(() => Enter(from, request));

    private async Task Enter(Connection from, EnterRequest request)
    {
        from.IsAsking = true;
        var (refusal, text) = await TryEnter(from, request);
        from.IsAsking = false;
        if (refusal != RefusalCode.None)
            from.Send(
                ToClient.Refused,
                to =>
                {
                    to.Int16((short)refusal);
                    to.Text(text);
                }
            );
    }

    private async Task<(RefusalCode, string)> TryEnter(Connection from, EnterRequest request)
    {
        if (!request.IsModest)
            return (RefusalCode.InvalidRequest, "The request is too large.");
        if (request.Kind == EnterKind.Random)
            return EnterRandom(from, request);

        // A request without a name gets a fresh one, so the creating kinds open a new room and the
        // others end with RoomNotFound.
        var name = string.IsNullOrEmpty(request.Name) ? Guid.NewGuid().ToString() : request.Name;
        // The same name in two game versions means two rooms.
        var room = rooms.GetValueOrDefault((from.GameVersion, name));
        var isCreator = room == null && request.Kind is EnterKind.Create or EnterKind.JoinOrCreate;
        if (room != null && request.Kind == EnterKind.Create)
            return (RefusalCode.RoomExists, $"A room named {name} exists already.");
        if (isCreator && !RankedMatch.MayOpen(name, request.Options))
            return (RefusalCode.InvalidRequest, "A ranked match has other options.");
        if (isCreator)
        {
            // Must come before the new room is added, which has no active members yet and would
            // count as deserted itself.
            CloseOldestDesertedRoom(from.UserId!);
            // The room is listed before its rules answer, so others can find it during the wait.
            rooms[(from.GameVersion, name)] = room = new ServerRoom(server, name, from.GameVersion, request) { Creator = from.UserId! };
        }
        if (room == null)
            return (RefusalCode.RoomNotFound, $"There is no room named {name}.");

        if (room.Rules != null && await room.Rules.Admit(from, request.OwnTable) is { } rulesText)
        {
            // Somebody else may have entered during the wait; then the room stays.
            if (isCreator && room.Members.Count == 0)
                rooms.Remove((from.GameVersion, name));
            return (RefusalCode.RefusedByRules, rulesText);
        }
        // The match rules may have taken some time.
        if (from.Link.State == LinkState.Closed || room.IsClosedForGood)
            return (RefusalCode.RoomNotFound, $"The room {name} has closed.");

        // Looked up after the wait, because the place may have been gained or lost meanwhile.
        var kept = room.MemberOf(from.UserId!);
        if (kept == null && request.Kind == EnterKind.Rejoin)
            return (RefusalCode.UnknownRejoiner, "No place is kept for this user.");
        // The selected players of a ranked match always have a place. Nobody in the room can keep them out.
        var isSelected = room.Rules?.IsInvitationOnly == true;
        if (kept == null && !isCreator && !isSelected && !room.IsOpen)
            return (RefusalCode.RoomClosed, $"The room {name} is closed.");
        if (
            kept == null
            && !isSelected
            && room.PlaceFor(from.UserId!, from.IsPractice, request.ExpectedUsers) is not RefusalCode.None and var full
        )
            return (full, "The room has not enough places left.");
        // If TryContinue succeeds, the client goes on with its earlier visit and nothing more is
        // done. Without a kept place, with visit 0 or after a failed attempt, it enters anew.
        if (kept == null || request.Visit == 0 || !room.TryContinue(from, kept, request.Visit, request.Received, request.Sent))
            room.Enter(from, request.OwnTable, request.ExpectedUsers, isCreator);
        return default;
    }

    private void CloseOldestDesertedRoom(string creator)
    {
        var deserted = rooms.Values.Where(room => room.Creator == creator && !room.Members.Exists(member => member.IsActive)).ToArray();
        // With five deserted rooms one closes, which leaves four and makes space for the new one.
        // The search has already ended in an array, so closing can't disturb the enumeration of
        // rooms.
        if (deserted.Length >= MaxDesertedRooms)
            deserted.MinBy(room => room.CreatedAt)!.CloseForGood();
    }

    /// <summary>
    /// Nothing is awaited here, so what the search found still holds when the client enters.
    /// </summary>
    private (RefusalCode, string) EnterRandom(Connection from, EnterRequest request)
    {
        if (LobbyFilter.Parse(request.Filter) is not { } filter)
            return (RefusalCode.InvalidRequest, "The filter cannot be read.");
        // Wanted values must match in type too: a byte 1 is not an int 1. Without LobbyKeys only
        // an empty filter fits. Of rooms with 3, 5 and 5 active persons, the older one with 5 is
        // taken.
        var found = rooms
            .Values.Where(room =>
                room.GameVersion == from.GameVersion
                && room.Lobby == request.Lobby
                && room.IsVisible
                && room.IsOpen
                && !room.IsClosedForGood
                && room.Members.Count > 0
                && (request.WantedMaxPlayers == 0 || room.Options.MaxPlayers == request.WantedMaxPlayers)
                && request.Wanted.All(wanted => RoomValue.Equals(room.Table[wanted.Key], wanted.Value))
                && filter.Accepts(room.Table, room.Options.LobbyKeys ?? [])
                && room.Rules?.IsInvitationOnly != true
                && room.PlaceFor(from.UserId!, from.IsPractice, request.ExpectedUsers) == RefusalCode.None
            )
            .OrderByDescending(room => room.ActivePersons)
            .ThenBy(room => room.CreatedAt)
            .FirstOrDefault();
        if (found == null)
            return (RefusalCode.NoMatchFound, "No room fits.");
        found.Enter(from, request.OwnTable, request.ExpectedUsers, isCreator: false);
        return default;
    }
}
