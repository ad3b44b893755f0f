using System.Buffers;
using System.Buffers.Binary;
using Google.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>A frame is the length of its body in four bytes, the highest first, and the body. Frames follow each other without a gap.</summary>
public static class Frame
{
    public const int HeaderSize = 4;

    /// <summary>More than any honest server sends. Whatever claims to be longer is no frame.</summary>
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

    /// <summary>The length of the body that follows this header; a length that no frame has fails.</summary>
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
