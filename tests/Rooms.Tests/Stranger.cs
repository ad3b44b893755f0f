/*
 * Plays a client at the level of raw messages, so that tests can send the server content that
 * RoomClient would not produce. The constructor opens a link and signs in, In enters a room, and
 * the other methods build messages that all leave through Say. Field order and types are written
 * by hand here and have to match what the server reads. Reading consumes the link: Streams and
 * IsCut take messages from the same queue.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Rooms.Tests;

/// <summary>A connection without a client, for messages that a real client would never send.</summary>
internal sealed class Stranger
{
    private readonly Party _party;
    private readonly ILink _link;

    public Stranger(Party party, string name)
    {
        (_party, _link) = (party, party.Bed.Local.Dial("", 0, 10000));
        // Needs _link, so the fields are assigned first. The name is sent as the user's identity,
        // and null stands for an absent text.
        Say(
            ToServer.SignIn,
            to =>
            {
                to.Int32(Protocol.Version);
                to.Text("1.0");
                to.Text(name);
                to.Text(null);
                to.Bool(false);
                to.Double(0);
            }
        );
        // Gives the server time to handle the sign-in before the test says more.
        party.Bed.Advance(20);
    }

    public bool IsCut
    {
        get
        {
            // Empties the queue before it looks at the state, so stream messages that were not yet
            // fetched with Streams are lost.
            while (_link.Receive(out _)) { }
            return _link.State == LinkState.Closed;
        }
    }

    /// <summary>Returns the stream items that have arrived since the last time, one array for each datagram.</summary>
    public List<byte[]> Streams()
    {
        var datagrams = new List<byte[]>();
        // Messages of other kinds are dropped, and the leading kind byte is cut off, so each array
        // starts with the stream header.
        while (_link.Receive(out var message))
            if (message.Bytes.Span[0] == (byte)ToClient.Streams)
                datagrams.Add(message.Bytes[1..].ToArray());
        return datagrams;
    }

    /// <summary>
    /// Returns the stranger for chaining. It does not check whether the server let it in.
    /// </summary>
    public Stranger In(string room)
    {
        Say(ToServer.Enter, new EnterRequest(EnterKind.Join, room, TypedLobby.Default, []).Write);
        _party.Settle();
        return this;
    }

    public void Say(ToServer kind, Action<ByteWriter> write)
    {
        var message = new ByteWriter();
        message.Byte((byte)kind);
        write(message);
        // Sends reliably even for stream messages, so a test can count on their arrival.
        _link.Send(message.Written, reliable: true);
    }

    /// <summary>
    /// The item is built in its own writer because Block takes the finished bytes.
    /// </summary>
    public void Write(ItemKind kind, Action<ByteWriter> write) =>
        Say(
            ToServer.Items,
            to =>
            {
                var item = new ByteWriter();
                write(item);
                to.Byte((byte)kind);
                to.Block(item.Written);
            }
        );

    public void Create(int viewId, string name) =>
        Write(
            ItemKind.Create,
            to =>
            {
                to.Packed(viewId);
                to.Text(name);
                to.Vector(default);
                to.Turn(Quaternion.Identity);
                to.Byte(0);
                to.Bool(false);
            }
        );

    /// <summary>
    /// Sends a stream header with any receipt, true or not, and no entries after it.
    /// </summary>
    public void Confirm(int order, Receipt receipt) =>
        Say(
            ToServer.Streams,
            to =>
            {
                to.Packed(0);
                to.Packed(order);
                receipt.Write(to);
            }
        );

    /// <summary>Sends unreliable events of one kind in a single message.</summary>
    public void Stream(int order, byte code, int bytes) =>
        Say(
            ToServer.Streams,
            to =>
            {
                var item = new ByteWriter();
                item.Byte((byte)ReceiverGroup.Others);
                item.Bool(false);
                item.Byte(code);
                ValueCodec.Write(item, new byte[bytes], "stream");
                to.Packed(0);
                to.Packed(order);
                // An empty receipt, so the message carries events without confirming anything.
                default(Receipt).Write(to);
                to.Packed(0);
                to.Block(item.Written);
            }
        );
}
