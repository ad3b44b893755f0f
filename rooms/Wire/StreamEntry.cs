namespace Korvanth.Rooms.Wire;

/// <summary>
/// Identifies a stream of which only the latest item matters: the state of a view, or one kind of unreliable event from one player.
/// </summary>
internal readonly record struct StreamKey(int ViewId, int Sender, int Code)
{
    public static StreamKey OfView(int viewId) => new(viewId, 0, -1);

    public static StreamKey OfEvent(int sender, byte code) => new(0, sender, code);

    public bool IsEvent => Code >= 0;
}

/// <summary>The header of each stream item from the server.</summary>
/// <param name="Order">Increases through the whole room.</param>
/// <param name="After">The sender's last reliable item before this one. It must be applied first.</param>
/// <param name="Basis">The order of an item that the receiver has. The content is sent as its difference from it. 0 if it is complete.</param>
internal readonly record struct StreamEntry(StreamKey Key, int Sender, int Order, int After, uint Time, int Basis)
{
    /// <param name="round">The last order before those that are sent together. Like the time, it stands once in a message.</param>
    public void Write(ByteWriter to, int round)
    {
        to.Packed(Key.ViewId);
        if (Key.IsEvent)
            to.Byte((byte)Key.Code);
        to.Packed(Sender);
        to.Packed(Order - round);
        to.Packed(After);
        to.Byte((byte)(Basis == 0 ? 0 : Order - Basis));
    }

    public static StreamEntry Read(ref ByteReader from, int round, uint time)
    {
        var viewId = from.Packed();
        var code = viewId == 0 ? from.Byte() : (byte)0;
        var sender = from.Packed();
        var key = viewId == 0 ? StreamKey.OfEvent(sender, code) : StreamKey.OfView(viewId);
        var (order, after, back) = (round + from.Packed(), from.Packed(), from.Byte());
        if (back >= order)
        {
            from.Fail();
            return default;
        }
        return new(key, sender, order, after, time, back == 0 ? 0 : order - back);
    }
}
