/*
 * Turns values into the bytes that NetReader reads back. No types or field names are written, so a
 * message must be read in exactly the order in which it was written. The primitive overloads
 * reserve their bytes through Take, which advances Length and enlarges the buffer, and the
 * composite ones build on them.
 */
using System.Buffers.Binary;
using System.Text;

namespace Korvanth.Vashmere.Networking;

/// <summary>Serializes values, little-endian, into a growing buffer.</summary>
public sealed class NetWriter
{
    internal const int LongestText = 32767;

    private byte[] _bytes = new byte[64];

    public int Length { get; private set; }

    /// <summary>Returns a copy of the written bytes.</summary>
    public byte[] ToArray() => _bytes[..Length];

    /// <summary>Discards what was written but keeps the buffer.</summary>
    public void Clear() => Length = 0;

    public void Write(bool value) => Write((byte)(value ? 1 : 0));

    public void Write(byte value) => Take(1)[0] = value;

    public void Write(sbyte value) => Take(1)[0] = (byte)value;

    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);

    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Take(2), value);

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);

    public void Write(Vector2 value)
    {
        Write(value.X);
        Write(value.Y);
    }

    public void Write(Vector3 value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
    }

    /// <summary>Writes null as an empty string.</summary>
    public void Write(string? value)
    {
        // The limit counts UTF-8 bytes, not characters, and is checked before anything is written,
        // so a refused text leaves the buffer unchanged.
        var size = Encoding.UTF8.GetByteCount(value ?? "");
        if (size > LongestText)
            throw new IndexOutOfRangeException($"A text of {size} bytes is too long; at most {LongestText} can be written.");
        Write((ushort)size);
        Encoding.UTF8.GetBytes(value ?? "", Take(size));
    }

    /// <summary>Writes the message's fields without a length or type.</summary>
    public void Write(NetMessage value) => value.Serialize(this);

    /// <summary>Writes a number in one to five bytes; small ones take fewer.</summary>
    public void WritePacked(uint value)
    {
        switch (value)
        {
            case <= 240:
                Write((byte)value);
                break;
            // The first byte, 241 to 248, also carries the high part: 1000 gives 760 / 256 + 241 =
            // 243, then 760 % 256 = 248, and the reader computes 240 + 256 * 2 + 248.
            case <= 2287:
                Write((byte)((value - 240) / 256 + 241));
                Write((byte)((value - 240) % 256));
                break;
            // Two bytes after the marker hold 0 to 65535, hence the upper bound 2288 + 65535 =
            // 67823.
            case <= 67823:
                Write((byte)249);
                Write((byte)((value - 2288) / 256));
                Write((byte)((value - 2288) % 256));
                break;
            case <= 16777215:
                Write((byte)250);
                Write((ushort)value);
                Write((byte)(value >> 16));
                break;
            default:
                Write((byte)251);
                Write((int)value);
                break;
        }
    }

    /// <summary>
    /// A negative number becomes a uint above 2147483647, so it takes all five bytes.
    /// </summary>
    public void WritePacked(int value) => WritePacked((uint)value);

    private Span<byte> Take(int count)
    {
        // Doubling keeps resizes rare, and the other operand covers a request larger than that.
        // Fill the returned span before the next Take, because a resize moves the data to a new
        // array.
        if (Length + count > _bytes.Length)
            Array.Resize(ref _bytes, Math.Max(Length + count, _bytes.Length * 2));
        Length += count;
        return _bytes.AsSpan(Length - count, count);
    }
}
