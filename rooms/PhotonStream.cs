/*
 * Works in one direction, fixed by the constructor: Write encodes each value straight into the
 * caller's writer, Read decodes the next one from a byte array, and the method of the other
 * direction throws.
 */
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms;

/// <summary>The values of one stream item, in the order in which they were written.</summary>
public sealed class PhotonStream
{
    private readonly ByteWriter? _writer;
    private readonly byte[] _bytes = [];
    private readonly IPlayerDirectory? _players;
    private int _next;

    internal PhotonStream(ByteWriter writer) => _writer = writer;

    internal PhotonStream(byte[] bytes, IPlayerDirectory players) => (_bytes, _players) = (bytes, players);

    public bool IsWriting => _writer != null;

    public void Write(object? value)
    {
        if (_writer == null)
            throw new InvalidOperationException("This stream item can only be read.");
        ValueCodec.Write(_writer, value, "A value of a stream");
    }

    public object? Read()
    {
        if (_players == null)
            throw new InvalidOperationException("This stream item is being written.");
        var reader = new ByteReader(_bytes.AsSpan(_next));
        var value = ValueCodec.Read(ref reader, _players);
        if (reader.Failed)
            throw new InvalidDataException("The stream item holds no further value.");
        // The reader saw only the bytes from _next on, so the position is counted from the end: of
        // 10 bytes, with 3 left, the next read starts at 7. A failed read throws earlier and
        // leaves it unchanged.
        _next = _bytes.Length - reader.Left;
        return value;
    }
}
