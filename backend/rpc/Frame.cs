using System.Buffers;
using System.Buffers.Binary;
using Google.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>A frame consists of the length of its body in four bytes, big-endian, and the body. There are no gaps between frames.</summary>
public static class Frame
{
    public const int HeaderSize = 4;

    /// <summary>The greatest valid length. A longer frame is an error.</summary>
    public const int MaxBodySize = 64 * 1024 * 1024;

    public static void Write(IBufferWriter<byte> output, IMessage body)
    {
        WriteHeader(output, body.CalculateSize());
        body.WriteTo(output);
    }

    public static void Write(IBufferWriter<byte> output, ReadOnlySpan<byte> body)
    {
        WriteHeader(output, body.Length);
        output.Write(body);
    }

    /// <summary>Returns the length of the body. Throws an exception for an invalid length.</summary>
    public static int ReadHeader(ReadOnlySpan<byte> header)
    {
        var length = BinaryPrimitives.ReadInt32BigEndian(header);
        return length is >= 0 and <= MaxBodySize ? length : throw new InvalidDataException($"A frame can't be {length} bytes long");
    }

    private static void WriteHeader(IBufferWriter<byte> output, int length)
    {
        BinaryPrimitives.WriteInt32BigEndian(output.GetSpan(HeaderSize), length);
        output.Advance(HeaderSize);
    }
}
