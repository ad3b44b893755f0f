namespace Korvanth.Rooms.Wire;

/// <summary>How far a client and its room know each other. The server adds it to its answers about the time.</summary>
/// <param name="JoinedAfter">The room's last number when the client joined. It tells the rooms of a connection apart.</param>
/// <param name="ItemsTaken">How many reliable items of the client have arrived.</param>
/// <param name="Last">The number of the room's last item.</param>
internal readonly record struct Progress(int JoinedAfter, int ItemsTaken, int Last)
{
    public void Write(ByteWriter to)
    {
        to.Packed(JoinedAfter);
        to.Packed(ItemsTaken);
        to.Packed(Last);
    }

    public static Progress Read(ref ByteReader from) => new(from.Packed(), from.Packed(), from.Packed());
}
