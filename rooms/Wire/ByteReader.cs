/*
 * Reads numbers, texts and blocks from the front of a span, in the order in which they were
 * written. Every read ends in Take, which cuts bytes off _rest, or calls Fail if too few are left.
 * Fail empties _rest, so later reads yield zero or empty values, and a caller can read a whole
 * message before it checks Failed.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Korvanth.Rooms.Wire;

/// <summary>
/// Reads what <see cref="ByteWriter"/> has written. With invalid data it does not throw: <see cref="Failed"/> becomes true and all further
/// values are empty. Check it before using the values.
/// </summary>
internal ref struct ByteReader(ReadOnlySpan<byte> bytes)
{
    private ReadOnlySpan<byte> _rest = bytes;

    public bool Failed { get; private set; }

    public readonly int Left => _rest.Length;
    /// <summary>
    /// Also true after a failure, so it does not prove that a message was read completely.
    /// </summary>
    public readonly bool AtEnd => _rest.IsEmpty;
    public readonly ReadOnlySpan<byte> Rest => _rest;

    public void Fail()
    {
        Failed = true;
        _rest = default;
    }

    public byte Byte() => Take(1) is [var value] ? value : (byte)0;

    public bool Bool() => Byte() != 0;

    public short Int16() => Take(2) is { Length: 2 } bytes ? BinaryPrimitives.ReadInt16LittleEndian(bytes) : (short)0;

    public int Int32() => Take(4) is { Length: 4 } bytes ? BinaryPrimitives.ReadInt32LittleEndian(bytes) : 0;

    public long Int64() => Take(8) is { Length: 8 } bytes ? BinaryPrimitives.ReadInt64LittleEndian(bytes) : 0;

    /// <summary>Always finite, because an infinite position would stop the physics of all receivers.</summary>
    public float Float()
    {
        var value = Take(4) is { Length: 4 } bytes ? BinaryPrimitives.ReadSingleLittleEndian(bytes) : 0;
        if (float.IsFinite(value))
            return value;
        Fail();
        return 0;
    }

    /// <inheritdoc cref="Float"/>
    public double Double()
    {
        var value = Take(8) is { Length: 8 } bytes ? BinaryPrimitives.ReadDoubleLittleEndian(bytes) : 0;
        if (double.IsFinite(value))
            return value;
        Fail();
        return 0;
    }

    /// <summary>Never negative.</summary>
    public int Packed()
    {
        // Each byte holds seven bits, lowest first, and a set high bit announces another byte: AC
        // 02 gives 44 + (2 << 7) = 300.
        uint value = 0;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var part = Byte();
            value |= (uint)(part & 0x7F) << shift;
            if (part < 0x80)
            {
                // At shift 28 the uint keeps only the low four bits of the part. Without the
                // check, a fifth byte of 0x10 would pass as 0.
                if (value <= int.MaxValue && (shift < 28 || part < 8))
                    return (int)value;
                break;
            }
        }
        Fail();
        return 0;
    }

    /// <summary>Reads a number of elements. The result is never larger than the remaining message allows.</summary>
    public int Count(int elementSize)
    {
        var count = Packed();
        // As int, the product of a huge count could overflow and pass. With 10 bytes left and
        // elements of 4, a count of 2 passes and 3 fails.
        if ((long)count * elementSize <= _rest.Length)
            return count;
        Fail();
        return 0;
    }

    public string? Text()
    {
        // The stored size is the byte length plus one, which leaves 0 for null: 4 means three
        // bytes.
        var size = Packed();
        return size switch
        {
            0 => null,
            1 => "",
            _ => Encoding.UTF8.GetString(Take(size - 1)),
        };
    }

    public void SkipText()
    {
        if (Packed() is > 1 and var size)
            Take(size - 1);
    }

    public Vector3 Vector() => new(Float(), Float(), Float());

    public Quaternion Turn() => new(Float(), Float(), Float(), Float());

    public ReadOnlySpan<byte> Block() => Take(Packed());

    public T[] Array<T>()
        where T : unmanaged
    {
        // Count has checked the product against the remaining bytes, so it cannot overflow here.
        var bytes = Take(Count(Marshal.SizeOf<T>()) * Marshal.SizeOf<T>());
        return bytes.IsEmpty ? [] : MemoryMarshal.Cast<byte, T>(bytes).ToArray();
    }

    public ReadOnlySpan<byte> Take(int count)
    {
        // As uint, a negative count becomes huge and is refused too.
        if ((uint)count > (uint)_rest.Length)
        {
            Fail();
            return default;
        }
        var taken = _rest[..count];
        _rest = _rest[count..];
        return taken;
    }
}
