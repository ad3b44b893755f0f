/*
 * Speaks the backend's framing directly over TCP, so tests can send broken or partial frames as
 * well as valid ones. Constructing it connects at once; Send writes and ReadAnswer reads the next
 * frame.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>A connection to the backend without a client. Tests can send any bytes.</summary>
/// <param name="buffer">The number of bytes that the system receives before the test reads them.</param>
internal sealed class RawLine(int port, int buffer = 4096) : IDisposable
{
    private readonly TcpClient _line = new("127.0.0.1", port) { NoDelay = true, ReceiveBufferSize = buffer };

    /// <summary>
    /// The method name doubles as the request id, so two calls of one method share an id.
    /// </summary>
    public static RpcRequest Call(string service, string method, params ByteString[] values) =>
        new()
        {
            Id = method,
            ServiceName = service,
            MethodName = method,
            Params = { values.Select(value => new BinaryValue { One = value }) },
        };

    public void Send(byte[] bytes) => _line.GetStream().Write(bytes);

    public void Send(IMessage message)
    {
        // The length prefix is big-endian and does not count itself: a message of 10 bytes makes a
        // frame of 14.
        var frame = new byte[4 + message.CalculateSize()];
        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
        message.WriteTo(frame.AsSpan(4));
        Send(frame);
    }

    public byte[] Read(int count)
    {
        // ReadExactly throws if the connection closes before all bytes arrive.
        var bytes = new byte[count];
        _line.GetStream().ReadExactly(bytes);
        return bytes;
    }

    public RpcResponse ReadAnswer() => ResponseMessage.Parser.ParseFrom(Read(BinaryPrimitives.ReadInt32BigEndian(Read(4)))).RpcResponse;

    public void Dispose() => _line.Dispose();
}
