using System.Buffers.Binary;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>The bytes that clients of all versions rely on, and bytes that no client should send.</summary>
public class WireTests
{
    [Fact]
    public void Sign_in_travels_in_these_bytes()
    {
        using var town = new Town(options =>
            options with
            {
                FirstSettings = () => new BackendSettings { Key = "0123456789abcdef", Iv = "fedcba9876543210" },
            }
        );
        using var line = new TcpClient("127.0.0.1", town.Server.Port);
        var stream = line.GetStream();

        stream.Write([0, 0, 0, 1, 1]);
        Assert.Equal([0, 0, 0, 1, 1], Read(stream, 5));

        var request = new RpcRequest
        {
            Id = "1",
            ServiceName = "TestAuthRemoteService",
            MethodName = "encryptedAuth",
            Params =
            {
                new BinaryValue
                {
                    One = ByteString.CopyFrom(Convert.FromHexString("372e265c9be5617db7dc68703c76cbf1f9c89276c757c04a722fe7e6424e32f8")),
                },
            },
        };
        var answer = Call(stream, request);
        Assert.Null(answer.Exception);
        Assert.Equal(0, answer.Return.One.Length % 16);
    }

    [Fact]
    public void Nonsense_hurts_only_whoever_sends_it()
    {
        using var town = new Town();
        var bystander = town.SignIn("ada");
        var dice = new Random(3);
        for (var round = 0; round < 300; round++)
        {
            var noise = new byte[dice.Next(4, 400)];
            dice.NextBytes(noise);
            // Half of it looks like a frame, a quarter like a call.
            if (round % 2 == 0)
                BinaryPrimitives.WriteInt32BigEndian(noise, noise.Length - 4);
            using var line = new TcpClient("127.0.0.1", town.Server.Port);
            line.GetStream().Write(round % 4 == 0 ? Frame(MakeCall(dice, noise)) : noise);
        }
        var call = MakeCall(dice, [8, 1]);
        Assert.Equal(400, bystander.Connection.SendRequest(call, default).Exception.Code);
        Assert.Equal(bystander.Id, bystander.Player.GetCurrentPlayer(default).Id);
    }

    private static RpcRequest MakeCall(Random dice, byte[] argument) =>
        new()
        {
            Id = dice.Next().ToString(),
            ServiceName = "FriendsRemoteService",
            MethodName = "sendFriendRequest",
            Params =
            {
                new BinaryValue { One = ByteString.CopyFrom(argument) },
                new BinaryValue(),
            },
        };

    private static byte[] Frame(IMessage body)
    {
        var frame = new byte[4 + body.CalculateSize()];
        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
        body.ToByteArray().CopyTo(frame, 4);
        return frame;
    }

    private static RpcResponse Call(NetworkStream stream, IMessage request)
    {
        stream.Write(Frame(request));
        return ResponseMessage.Parser.ParseFrom(Read(stream, BinaryPrimitives.ReadInt32BigEndian(Read(stream, 4)))).RpcResponse;
    }

    private static byte[] Read(NetworkStream stream, int count)
    {
        var bytes = new byte[count];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
