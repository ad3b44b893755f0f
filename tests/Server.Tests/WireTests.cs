/*
 * Talks to the backend partly through RawLine, which sends bytes without a real client, and checks
 * both the format of the answers and how bad input is refused. Where a bystander is signed in, it
 * shows that the other players notice nothing.
 */
using System.Buffers.Binary;
using Google.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>The bytes on the wire must not change, because older clients read them. Invalid bytes must be refused.</summary>
public class WireTests
{
    [Fact]
    public void The_sign_in_message_keeps_its_format()
    {
        // The enciphered bytes below only fit this key and vector, so the town must not create its
        // own.
        using var town = new Town(options =>
            options with
            {
                FirstSettings = () => new BackendSettings { Key = "0123456789abcdef", Iv = "fedcba9876543210" },
            }
        );
        using var line = new RawLine(town.Port);

        // A frame is a length of four bytes, highest first, and then the content: here 1 and a
        // single byte, which the backend sends back.
        line.Send([0, 0, 0, 1, 1]);
        Assert.Equal([0, 0, 0, 1, 1], line.Read(5));

        var enciphered = Convert.FromHexString("372e265c9be5617db7dc68703c76cbf1f9c89276c757c04a722fe7e6424e32f8");
        line.Send(RawLine.Call("TestAuthRemoteService", "encryptedAuth", ByteString.CopyFrom(enciphered)));
        var answer = line.ReadAnswer();
        Assert.Null(answer.Exception);
        Assert.Equal(0, answer.Return.One.Length % 16);
    }

    [Fact]
    public void Invalid_data_only_affects_its_sender()
    {
        using var town = new Town();
        var bystander = town.SignIn("ada");
        // A fixed seed makes each run send the same data, so a failure can be repeated.
        var dice = new Random(3);
        for (var round = 0; round < 300; round++)
        {
            // At least four bytes, because the length of a frame is written over the first four.
            var noise = new byte[dice.Next(4, 400)];
            dice.NextBytes(noise);
            using var line = new RawLine(town.Port);
            // Half of the data looks like a frame, a quarter like a call.
            if (round % 2 == 0)
                BinaryPrimitives.WriteInt32BigEndian(noise, noise.Length - 4);
            if (round % 4 == 0)
                line.Send(RawLine.Call("FriendsRemoteService", "sendFriendRequest", ByteString.CopyFrom(noise)));
            else
                line.Send(noise);
        }
        var call = RawLine.Call("FriendsRemoteService", "sendFriendRequest", ByteString.CopyFrom(8, 1), ByteString.Empty);
        // A bad call from a signed-in player gets an error as its answer, and the connection can
        // still be used afterwards.
        Assert.Equal(400, bystander.Connection.SendRequest(call, default).Exception.Code);
        Assert.Equal(bystander.Id, bystander.Player.GetCurrentPlayer(default).Id);
    }

    [Fact]
    public void Strangers_cannot_send_large_calls()
    {
        using var town = new Town();
        using var line = new RawLine(town.Port);
        line.Send(RawLine.Call("A", "b", ByteString.CopyFrom(new byte[8 * 1024])));
        Assert.Equal(401, line.ReadAnswer().Exception.Code);
        // Up to 8 KB, a stranger still gets an answer. At 32 KB the backend closes the line, and
        // reading fails.
        line.Send(RawLine.Call("A", "b", ByteString.CopyFrom(new byte[32 * 1024])));
        Assert.ThrowsAny<IOException>(line.ReadAnswer);
    }

    [Fact]
    public void An_event_that_no_client_would_receive_is_refused() =>
        Assert.Throws<InvalidOperationException>(() => new Wire.Pushes().To<IOfferWallRemoteEventListener>([]));
}
