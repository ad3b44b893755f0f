/*
 * Collects the fields of a message in one growing byte array that can be reused. Whatever is added
 * gets its space from Take, directly or through another method, and Take moves Length forward and
 * calls Grow when the array is full. Fields carry no type or name, so a reader must ask for the
 * same ones in the same order.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Korvanth.Rooms.Wire;

/// <summary>A growing, reusable buffer. Numbers are little-endian. Packed numbers use one byte for seven bits.</summary>
internal sealed class ByteWriter(int capacity = 256)
{
    private byte[] _bytes = new byte[capacity];

    public int Length { get; private set; }

    /// <summary>
    /// A view of the array, not a copy. Use it before the next write or Clear, which may replace
    /// the array or let its bytes be overwritten.
    /// </summary>
    public ReadOnlySpan<byte> Written => _bytes.AsSpan(0, Length);

    public void Clear() => Length = 0;

    public void Byte(byte value) => Take(1)[0] = value;

    public void Bool(bool value) => Byte(value ? (byte)1 : (byte)0);

    public void Int16(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);

    public void Int32(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);

    public void Int64(long value) => BinaryPrimitives.WriteInt64LittleEndian(Take(8), value);

    public void Float(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), Finite(value));

    public void Double(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), Finite(value));

    /// <summary>
    /// The low seven bits go first, and the top bit of a byte says that more follow. 300 becomes
    /// 0xAC, 0x02. A negative number counts as a large uint and takes five bytes.
    /// </summary>
    public void Packed(int value)
    {
        var rest = (uint)value;
        for (; rest >= 0x80; rest >>= 7)
            Byte((byte)(rest | 0x80));
        Byte((byte)rest);
    }

    /// <summary>
    /// The size is stored plus one, so that 0 is free for null. An empty text gives 1.
    /// </summary>
    public void Text(string? value)
    {
        if (value == null)
        {
            Packed(0);
            return;
        }
        var size = Encoding.UTF8.GetByteCount(value);
        Packed(size + 1);
        Encoding.UTF8.GetBytes(value, Take(size));
    }

    public void Vector(Vector3 value)
    {
        Float(value.X);
        Float(value.Y);
        Float(value.Z);
    }

    public void Turn(Quaternion value)
    {
        Float(value.X);
        Float(value.Y);
        Float(value.Z);
        Float(value.W);
    }

    /// <summary>A player's id and properties.</summary>
    public void Table(int number, Hashtable table)
    {
        Packed(number);
        ValueCodec.WriteTable(this, table);
    }

    /// <summary>Writes only the bytes, without their length.</summary>
    public void Raw(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Take(bytes.Length));

    public void Block(ReadOnlySpan<byte> bytes)
    {
        Packed(bytes.Length);
        Raw(bytes);
    }

    /// <summary>Writes the length and the elements as they are in memory.</summary>
    public void Array<T>(T[] values)
        where T : unmanaged
    {
        // Counts elements, not bytes: three ints give 3 and then twelve bytes.
        Packed(values.Length);
        Raw(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    /// <summary>Readers reject other numbers, so the sender fails here.</summary>
    private static T Finite<T>(T value)
        where T : INumberBase<T> => T.IsFinite(value) ? value : throw new ArgumentException($"{value} is not finite and cannot be sent.");

    /// <summary>
    /// Fill the span before the next Take, because Grow may move the content to a new array, and
    /// bytes written to the old one would be lost.
    /// </summary>
    private Span<byte> Take(int count)
    {
        if (Length + count > _bytes.Length)
            Grow(Length + count);
        var taken = _bytes.AsSpan(Length, count);
        Length += count;
        return taken;
    }

    /// <summary>
    /// At least doubles the array, so that many small writes rarely copy it. From 256 bytes, a need
    /// of 300 gives 512, and a need of 1000 gives 1000.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Grow(int atLeast) => System.Array.Resize(ref _bytes, Math.Max(atLeast, _bytes.Length * 2));
}
