namespace Korvanth.Rooms.Wire;

/// <summary>
/// Says which of the latest stream items a client has received. The server can send later ones as differences from these. A false receipt
/// only harms its sender, who cannot read the differences.
/// </summary>
/// <param name="Newest">The order of the newest one.</param>
/// <param name="Marks">A bit for each of the last 64 items, beginning with the newest one.</param>
internal readonly record struct Receipt(int Newest, long Marks)
{
    public const int Bits = 64;

    public bool Includes(int order) => Newest - order is >= 0 and < Bits and var age && (Marks >> age & 1) != 0;

    public void Write(ByteWriter to)
    {
        to.Packed(Newest);
        to.Int64(Marks);
    }

    public static Receipt Read(ref ByteReader from) => new(from.Packed(), from.Int64());
}
