using System.Buffers.Binary;

namespace Korvanth.Rooms.Wire;

/// <summary>
/// The bytes in which a content differs from an earlier one: the length, and then for each eight bytes a mask of those that have changed,
/// followed by their new values. What the earlier content lacks counts as 0.
/// </summary>
internal static class Difference
{
    private const int Group = 8;

    /// <summary>The difference can be an eighth longer than the content. With a larger content, it might not fit into a datagram.</summary>
    public const int MaxContent = Protocol.MaxStreamEntry * Group / (Group + 1);

    public static void Write(ByteWriter to, ReadOnlySpan<byte> earlier, ReadOnlySpan<byte> content)
    {
        to.Packed(content.Length);
        earlier = earlier[..Math.Min(earlier.Length, content.Length)];
        Span<byte> changes = stackalloc byte[1 + Group];
        for (var start = 0; start < content.Length; start += Group)
        {
            var (values, mask, length) = (GroupAt(content, start), 0, 1);
            for (var changed = values ^ GroupAt(earlier, start); changed != 0; )
            {
                var i = BitOperations.TrailingZeroCount(changed) / 8;
                changed &= ~(0xFFUL << 8 * i);
                mask |= 1 << i;
                changes[length++] = (byte)(values >> 8 * i);
            }
            changes[0] = (byte)mask;
            to.Raw(changes[..length]);
        }
    }

    /// <summary>Returns the content.</summary>
    public static byte[] Read(ref ByteReader from, ReadOnlySpan<byte> earlier)
    {
        var length = from.Packed();
        // Every group takes at least its mask.
        if (length > from.Left * Group)
            from.Fail();
        if (from.Failed)
            return [];
        var content = new byte[length];
        earlier[..Math.Min(earlier.Length, length)].CopyTo(content);
        for (var start = 0; start < length; start += Group)
        {
            var mask = (uint)from.Byte();
            foreach (var value in from.Take(BitOperations.PopCount(mask)))
            {
                var i = start + BitOperations.TrailingZeroCount(mask);
                mask &= mask - 1;
                if (i < length)
                    content[i] = value;
                else
                    from.Fail();
            }
        }
        return content;
    }

    /// <summary>Returns eight bytes as one number. Those behind the end are 0.</summary>
    private static ulong GroupAt(ReadOnlySpan<byte> bytes, int start)
    {
        if (start + Group <= bytes.Length)
            return BinaryPrimitives.ReadUInt64LittleEndian(bytes[start..]);
        var values = 0UL;
        for (var i = bytes.Length - 1; i >= start; i--)
            values = values << 8 | bytes[i];
        return values;
    }
}
