/*
 * Wraps an answer or an event in a ResponseMessage and serialises it into one frame, the byte
 * array that a Connection queues for sending.
 */
using System.Buffers;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Wire;

internal static class Frames
{
    public static byte[] Of(RpcResponse answer) => Of(new ResponseMessage { RpcResponse = answer });

    public static byte[] Of(EventResponse notice) => Of(new ResponseMessage { EventResponse = notice });

    private static byte[] Of(ResponseMessage message)
    {
        var output = new ArrayBufferWriter<byte>(message.CalculateSize() + Frame.HeaderSize);
        Frame.Write(output, message);
        return output.WrittenSpan.ToArray();
    }
}
