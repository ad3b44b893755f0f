/*
 * Judges what a client sends to its room and turns accepted requests into room changes and
 * forwarded items. RoomServer passes ordered items to Take and stream entries to TakeStream. False
 * means that the content could not be read and counts against the sender, while a readable but
 * refused request still returns true. Accepted requests go on through the room, its RoomOrder or
 * the StreamRelay, and the match rules, if the room has any, are consulted or told on the way.
 * Content is read before anything is changed, and one event buffer is shared by all members, so
 * calls must not overlap.
 */
using Korvanth.Rooms.Client;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// Handles what clients send in a room. It executes allowed actions and refuses the others. Everything that it forwards is valid for every
/// client, so that one bad sender cannot disconnect the others.
/// </summary>
internal sealed class RequestHandler(ServerRoom room, StreamRelay streams)
{
    /// <summary>
    /// Raise clears and refills this buffer for each event, so its bytes are only good until the
    /// next event.
    /// </summary>
    private readonly ByteWriter _event = new();

    /// <summary>Returns false if the content is invalid.</summary>
    public bool Take(Member from, ItemKind kind, ReadOnlySpan<byte> content)
    {
        // Only the room's properties may be larger.
        if (kind != ItemKind.RoomProperties && content.Length > Protocol.MaxCall)
            return false;
        var reader = new ByteReader(content);
        switch (kind)
        {
            case ItemKind.RoomProperties:
                var changes = ValueCodec.ReadTable(ref reader, room);
                if (!reader.Failed)
                    ChangeRoom(from, changes);
                break;
            case ItemKind.PlayerProperties:
                var number = reader.Packed();
                changes = ValueCodec.ReadTable(ref reader, room);
                // A number that no member has is ignored without counting as unreadable.
                if (!reader.Failed && room.MemberOf(number) is { } target)
                    ChangePlayer(from, target, changes);
                break;
            case ItemKind.Event:
                Raise(from, ref reader);
                break;
            case ItemKind.Create:
                Create(from, ref reader, content);
                break;
            case ItemKind.Destroy:
                var viewId = reader.Packed();
                if (!reader.Failed)
                    Destroy(from, viewId, content);
                break;
            case ItemKind.Call:
                Call(from, ref reader, content);
                break;
            case ItemKind.Master:
                number = reader.Packed();
                // Only the current master can pass the role on. The same request from anybody else
                // has no effect and still returns true.
                if (!reader.Failed && from.Number == room.Master)
                    room.HandMasterTo(number);
                break;
            case ItemKind.TakeBack:
                // The numbers become a set for RoomOrder, so duplicates collapse and their order
                // does not matter.
                var numbers = reader.Array<int>();
                if (!reader.Failed)
                    room.Order.TakeBack([.. numbers], from);
                break;
            default:
                return false;
        }
        // The helpers take the reader by reference, so a failure inside Raise, Create or Call
        // shows up here too.
        return !reader.Failed;
    }

    /// <param name="viewId">0 for an unreliable event.</param>
    public bool TakeStream(Connection from, int order, int after, int viewId, ReadOnlySpan<byte> content)
    {
        var reader = new ByteReader(content);
        if (viewId == 0)
        {
            var (audience, code) = ReadEventHead(ref reader);
            // Taken before Skip moves the reader. The check for the end then proves that these
            // bytes are exactly one value with nothing behind it.
            var value = reader.Rest;
            ValueCodec.Skip(ref reader);
            if (reader.Failed || !reader.AtEnd)
                return false;
            if (Permissions.MayRaise(code))
                streams.Put(StreamKey.OfEvent(from.Member!.Number, code), from, order, after, audience, value);
            return true;
        }
        // The content of a view is a row of values without a count. Walking over it proves that
        // receivers can read it before it is relayed.
        while (!reader.AtEnd)
            ValueCodec.Skip(ref reader);
        if (reader.Failed)
            return false;
        // Without match rules the comparison is null == false, which is not true, so the entry
        // passes. Entries that are not owned or are rejected are dropped, but they were readable.
        if (!room.Owns(from.Member!, viewId) || room.Rules?.Judge(from.Member!, viewId, content) == false)
            return true;
        // Views with owner 0 belong to the scene, so streaming one must not move the sender's own
        // place. RoomOrder writes that place into the header of the sender's calls.
        if (ViewIds.OwnerOf(viewId) != 0 && RollbackJudge.TryReadPlace(content, out var place))
            from.Member!.Place = place;
        streams.Put(StreamKey.OfView(viewId), from, order, after, Audience.Others, content);
        return true;
    }

    /// <summary>
    /// Splits the changes into allowed and refused ones. The sender gets the current values of the
    /// refused keys back, and the rest is applied in the sender's name.
    /// </summary>
    private void ChangeRoom(Member from, Hashtable changes)
    {
        var (allowed, refused) = Permissions.OfRoom(room, from, changes);
        // The size limit is all or nothing: if the allowed changes would make the table too large,
        // the whole request is refused, including keys that were permitted.
        if (allowed.Count > 0 && ValueCodec.SizeOf(room.Table, allowed) > Protocol.MaxRoomTable)
            (allowed, refused) = ([], changes);
        if (refused.Count > 0)
            room.Emit(ItemKind.RoomSetBack, 0, to => ValueCodec.WriteTable(to, Present(room.Table, refused)), Audience.Only(from));
        if (allowed.Count > 0)
            room.SetProperties(allowed, from.Number);
    }

    /// <summary>
    /// Works like ChangeRoom on the target's table. The set-back goes to the sender, who may be
    /// another player than the target.
    /// </summary>
    private void ChangePlayer(Member from, Member target, Hashtable changes)
    {
        var (allowed, refused) = Permissions.OfPlayer(room, from, target, changes);
        if (allowed.Count > 0 && ValueCodec.SizeOf(target.Table, allowed) > Protocol.MaxPlayerTable)
            (allowed, refused) = ([], changes);
        if (refused.Count > 0)
            room.Emit(ItemKind.PlayerSetBack, 0, to => to.Table(target.Number, Present(target.Table, refused)), Audience.Only(from));
        if (allowed.Count > 0)
            room.SetProperties(target, allowed, from.Number);
    }

    private void Raise(Member from, ref ByteReader reader)
    {
        var (audience, code) = ReadEventHead(ref reader);
        var value = reader.Rest;
        // An empty target list is not the same as none: null leaves the choice to the group, while
        // an empty list addresses the server.
        if (audience.Targets is { Length: 0 } || MatchEvents.IsForServer(code))
        {
            // The rules need the decoded value, whereas a forwarded event is only skipped over and
            // passed on as bytes.
            var content = ValueCodec.Read(ref reader, room);
            if (!reader.Failed)
                room.Rules?.OnEvent(from, code, content);
            return;
        }
        ValueCodec.Skip(ref reader);
        if (reader.Failed || !Permissions.MayRaise(code))
            return;
        // The room remembers the receivers with the event, and a client can name thousands.
        if (audience.Targets is { } targets)
            audience = audience with { Targets = [.. room.Members.Select(member => member.Number).Where(targets.Contains)] };
        // By now the targets are members only, each once: with members 1, 2 and 3, the list 2, 2,
        // 9 has become 2. The item carries just the code and the value, so receivers don't see who
        // else was named.
        _event.Clear();
        _event.Byte(code);
        _event.Raw(value);
        room.Order.Add(ItemKind.Event, from.Number, _event.Written, audience);
    }

    private static (Audience Audience, byte Code) ReadEventHead(ref ByteReader reader)
    {
        // The reads must keep this order, because the code stands behind the optional list of
        // targets.
        var group = (ReceiverGroup)reader.Byte();
        var targets = reader.Bool() ? reader.Array<int>() : null;
        return (new Audience(group, targets), reader.Byte());
    }

    private void Create(Member from, ref ByteReader reader, ReadOnlySpan<byte> content)
    {
        var viewId = reader.Packed();
        var name = reader.Text() ?? "";
        var place = reader.Vector();
        // The results from here to the list are dropped. They are read only to prove that the
        // content, which is forwarded unchanged, is readable.
        reader.Turn();
        reader.Byte();
        if (reader.Bool())
            ValueCodec.SkipList(ref reader);
        if (reader.Failed)
            return;
        var owner = ViewIds.OwnerOf(viewId);
        // Each service of the scene exists once, so a player must not create a second one.
        var isTaken = room.Views.ContainsKey(viewId) || room.HasSceneObject(name);
        // Creations are refused above twice the share, while a kept call beyond a single share
        // cuts the client.
        var isTooMuch = room.Order.KeptOf(from) > 2 * ServerRoom.KeptShare;
        var isTooLate = owner != 0 && room.Rules is { CanBeginLife: false };
        // View 0 can't be created, because 0 means "not kept" in RoomOrder and "event" in a
        // stream.
        if (viewId == 0 || isTaken || isTooMuch || isTooLate || !room.Speaks(from, owner))
        {
            room.Emit(ItemKind.CreationRefused, 0, to => to.Packed(viewId), Audience.Only(from));
            return;
        }
        // In a match every player has one player object.
        if (owner != 0 && room.Rules != null)
            foreach (var older in room.Views.Keys.Where(id => ViewIds.OwnerOf(id) == owner).ToArray())
                End(from, older);
        // Registered after the owner's older objects have ended, otherwise the loop above would
        // end the new one as well.
        room.Views[viewId] = name;
        if (owner != 0)
        {
            from.Place = place;
            room.Rules?.OnCreated(viewId, place);
        }
        room.Order.Add(ItemKind.Create, from.Number, content, Audience.Everybody, keptWith: viewId);
    }

    private void Destroy(Member from, int viewId, ReadOnlySpan<byte> content)
    {
        if (!room.Owns(from, viewId))
        {
            // A former master client has removed the object on its side before it heard that it no longer is one.
            if (ViewIds.OwnerOf(viewId) == 0)
                from.Connection?.Replay(room.Order.KeptWith(viewId));
            return;
        }
        // The item is added with no view to keep it, so later players receive neither the creation
        // nor the destruction once Forget has run.
        room.Order.Add(ItemKind.Destroy, from.Number, content, Audience.Everybody);
        Forget(from, viewId);
    }

    /// <summary>
    /// Ends an object on the server's decision, without a request from its owner.
    /// </summary>
    private void End(Member owner, int viewId)
    {
        room.Emit(ItemKind.Destroy, 0, to => to.Packed(viewId), Audience.Everybody);
        Forget(owner, viewId);
    }

    /// <summary>
    /// Destroy and End both finish here, so the room and the rules lose the view together.
    /// </summary>
    private void Forget(Member owner, int viewId)
    {
        room.Forget(viewId);
        room.Rules?.OnDestroyed(owner, viewId);
    }

    private void Call(Member from, ref ByteReader reader, ReadOnlySpan<byte> content)
    {
        var viewId = reader.Packed();
        var isKept = reader.Bool();
        reader.Double();
        reader.SkipText();
        ValueCodec.SkipList(ref reader);
        // The view may have been destroyed meanwhile.
        if (reader.Failed || !room.Views.ContainsKey(viewId))
            return;
        // Players who join later must receive the same calls as all others, so every call is stored before it is sent.
        if (isKept && room.Order.KeptOf(from) + content.Length > ServerRoom.KeptShare)
        {
            EngineLog.Warning($"The client of {from.UserId} leaves too much to later players and is cut.");
            // Marked before the link closes, in the same order as in RoomServer.Cut.
            from.Visit.IsOver = true;
            from.Connection?.Link.Close(DisconnectCause.ServerLogic);
            return;
        }
        // A call that is not kept passes 0 and is sent without being stored.
        room.Order.Add(ItemKind.Call, from.Number, content, Audience.Everybody, keptWith: isKept ? viewId : 0);
    }

    /// <summary>
    /// Takes the keys from one table and the values from the other: if the room holds 5 under a key
    /// and a change to 9 was refused, the result holds 5.
    /// </summary>
    private static Hashtable Present(Hashtable table, Hashtable keys)
    {
        var present = new Hashtable(keys.Count);
        foreach (var (key, _) in keys)
            present[key] = table[key];
        return present;
    }
}
