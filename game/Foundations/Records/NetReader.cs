using System.Buffers.Binary;
using System.Text;

namespace Korvanth.Vashmere.Networking;

/// <summary>Reads what <see cref="NetWriter"/> wrote. Throws if the bytes end too early.</summary>
public sealed class NetReader(byte[] bytes)
{
    private int _next;

    public bool ReadBool() => ReadByte() == 1;

    public byte ReadByte() => Take(1)[0];

    public sbyte ReadSByte() => (sbyte)Take(1)[0];

    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    /// <summary>
    /// Never returns NaN or infinity. Any player in the room can send these bytes, and a single invalid position would break the physics.
    /// </summary>
    public float ReadFloat()
    {
        var value = BinaryPrimitives.ReadSingleLittleEndian(Take(4));
        return float.IsFinite(value) ? value : throw new InvalidDataException($"The message has {value} for a number.");
    }

    public Vector2 ReadVector2() => new(ReadFloat(), ReadFloat());

    public Vector3 ReadVector3() => new(ReadFloat(), ReadFloat(), ReadFloat());

    public string ReadString()
    {
        var size = ReadUInt16();
        if (size > NetWriter.LongestText)
            throw new IndexOutOfRangeException($"A text cannot have {size} bytes; at most {NetWriter.LongestText} are allowed.");
        return Encoding.UTF8.GetString(Take(size));
    }

    public uint ReadPacked()
    {
        var first = ReadByte();
        return first switch
        {
            <= 240 => first,
            <= 248 => 240 + 256u * (uint)(first - 241) + ReadByte(),
            249 => 2288 + 256u * ReadByte() + ReadByte(),
            250 => ReadUInt16() | (uint)ReadByte() << 16,
            _ => (uint)ReadInt32(),
        };
    }

    /// <summary>The number of unread bytes.</summary>
    internal int Left => bytes.Length - _next;

    private ReadOnlySpan<byte> Take(int count)
    {
        if (count > Left)
            throw new IndexOutOfRangeException($"The message ends {count - Left} bytes too early.");
        _next += count;
        return bytes.AsSpan(_next - count, count);
    }
}
