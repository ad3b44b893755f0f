/*
 * Checks the way from a credential to a ready client: encryptedAuth turns the credential into a
 * ticket, protoHandshake presents the ticket, and then the services load their data. The tests
 * refuse, cut, delay or garble single steps on a ScriptedServer and expect a clear exception, a
 * client that is not ready, and a next attempt that works. The ticket is kept between connections,
 * so Reconnect needs only a handshake, until LogoutAsync discards it. Tests that listen for
 * something or change an answer do so before SignIn, because loading starts there.
 */
using System.Collections.Concurrent;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Korvanth.Zenk;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Protobuf;
using static BackendClient.Tests.Eventually;
using Exception = System.Exception;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;

namespace BackendClient.Tests;

public sealed class SignInTests : IDisposable
{
    /// <summary>
    /// A distinctive text, so that the search through the log below cannot match it by chance.
    /// </summary>
    private const string Ticket = "ticket-5d1f";

    private readonly ScriptedServer _server = new ScriptedServer().On("encryptedAuth", new GoogleAuthResponse { Ticket = Ticket });

    public void Dispose() => _server.Dispose();

    [Fact]
    public async Task Signing_in_sends_the_credential_and_the_ticket_and_loads_all_data()
    {
        using var client = new GameClient(_server);
        await client.SignIn("secret-code");

        Assert.True(client.IsReady);
        // The order matters, since the handshake has to carry the ticket that the first call
        // returns.
        Assert.Equal(["encryptedAuth", "protoHandshake"], _server.CalledMethods.Take(2));
        var calls = _server.Calls.ToArray();
        Assert.Equal("GoogleAuthRemoteService", calls[0].ServiceName);
        var auth = GoogleAuthRequest.Parser.ParseFrom(calls[0].Params[0].One);
        Assert.Equal(
            new AuthGoogle
            {
                GameId = "vashmere",
                GameVersion = "1.2.3",
                AuthCode = "secret-code",
                Locale = "en",
            },
            auth.AuthGoogle
        );
        Assert.Null(auth.DeviceInfo);
        Assert.Equal(Ticket, Handshake.Parser.ParseFrom(calls[1].Params[0].One).Ticket);
        // Pins how the arguments are put on the wire. Only the end of the serialised call is
        // compared, so the bytes before it may differ.
        var friends = calls.Single(call => call.MethodName == "getPlayerFriends").ToByteArray();
        Assert.EndsWith("22041202080322002208" + "1A0608FFFFFFFF07", Convert.ToHexString(friends));
        // Shows that the log is being filled; otherwise the check for secrets after it would also
        // pass on an empty log.
        Assert.Contains(client.Log, line => line.Contains("Connected successfully!"));
        Assert.DoesNotContain(
            client.Log,
            line => line.Contains("secret-code") || line.Contains(Ticket) || line.Contains(ScriptedServer.Key)
        );
    }

    [Fact]
    public async Task A_ticket_is_used_until_the_player_signs_out()
    {
        using var client = new GameClient(_server);
        await client.SignIn();
        // The client still holds a ticket, so the new code is not sent and the number of
        // encryptedAuth calls stays at one.
        await client.SignIn("another");
        Assert.Single(_server.CalledMethods, "encryptedAuth");

        await client.Do(() => ZenkPlayerApi.Instance.LogoutAsync());
        Assert.False(client.IsReady);
        // Logging out drops the ticket, and a reconnection has nothing to present without one. It
        // fails with this message and does not try to sign in by itself.
        Assert.Equal("Ticket is null", (await Assert.ThrowsAsync<ZenkException>(client.Reconnect)).Message);

        await client.SignIn();
        Assert.True(client.IsReady);
    }

    [Fact]
    public async Task A_refused_sign_in_says_why()
    {
        using var client = new GameClient(_server);
        // Code 9999 selects the exception type, and the parameters fill its getters. No end of the
        // ban is sent, so GetUntil has to return null.
        _server.On("encryptedAuth", new Failure { Code = 9999, Params = { ["reason"] = "cheating", ["uid"] = "100000007" } });
        var banned = await Assert.ThrowsAsync<PlayerIsBannedRpcException>(() => client.SignIn());
        Assert.Equal(("cheating", "100000007", null), (banned.GetReason(), banned.GetUid(), banned.GetUntil()));

        // Now the credential is accepted and the ticket refused. The failure must come through
        // SignIn just the same and leave the client not ready.
        _server.On("encryptedAuth", new GoogleAuthResponse { Ticket = Ticket }).On("protoHandshake", new Failure { Code = 2003 });
        await Assert.ThrowsAsync<TicketExpiredRpcException>(() => client.SignIn());
        Assert.False(client.IsReady);

        // A null answer is a success without a value, which is enough for the handshake.
        _server.On("protoHandshake", (object?)null);
        await client.SignIn();
        Assert.True(client.IsReady);
        var odd = await Assert.ThrowsAsync<NotSupportedException>(async () =>
        {
            // Signing out first makes the client look at the new credential; with a ticket in hand
            // it would not ask for one.
            await client.Do(() => ZenkPlayerApi.Instance.LogoutAsync());
            await client.Do(() => ZenkPlayerApi.Instance.SignInAsync(new OddCredential(), null));
        });
        // The message names the type of the credential. Its ToString returns a secret, so
        // formatting the object itself would reveal it.
        Assert.Equal("Credential OddCredential not supported", odd.Message);
    }

    [Fact]
    public async Task An_invalid_invitation_does_not_prevent_a_sign_in()
    {
        var sender = new PlayerFriend { Player = new Player { Id = "anna" } };
        var sound = new LobbyInvite { LobbyId = "sound", InviteSender = sender };
        // A copy of the good invitation that differs in its id and in a player type the client
        // cannot use. It comes first in the list, so an error on it must not stop the one behind
        // it.
        var odd = new LobbyInvite(sound) { LobbyId = "odd", PlayerType = (Korvanth.Zenk.Protobuf.LobbyPlayerType)7 };
        _server.On("getInvitesToLobby", new[] { odd, sound });
        using var client = new GameClient(_server);
        await client.SignIn();

        Assert.Equal("sound", Assert.Single(client.Do(() => ZenkLobbyService.Instance!.LobbyInvitesIncoming)).LobbyId);
    }

    /// <summary>
    /// The stages cover the exchange of the credential, the handshake and the loading of data,
    /// because each could leave a half-finished sign-in behind.
    /// </summary>
    [Theory]
    [InlineData("encryptedAuth")]
    [InlineData("protoHandshake")]
    [InlineData("getGameSettingsEncrypted")]
    [InlineData("readAllFiles")]
    public async Task A_connection_lost_during_a_sign_in_ends_it_and_the_next_attempt_works(string stage)
    {
        using var client = new GameClient(_server);
        var cuts = 1;
        // The answer for the second attempt has to suit the stage: encryptedAuth must deliver a
        // ticket, while an empty value will do for the others.
        var answer = stage == "encryptedAuth" ? new GoogleAuthResponse { Ticket = Ticket } : (object)new BinaryValue();
        _server.On(
            stage,
            _ =>
            {
                // Only the first call cuts the connection: the counter goes from 1 to 0, which is
                // not negative. The next call takes it to -1 and gets the answer.
                if (Interlocked.Decrement(ref cuts) < 0)
                    return answer;
                _server.Cut();
                // Leaves the call unanswered, so that it can only end through the lost connection.
                return ScriptedServer.Nothing;
            }
        );

        await Assert.ThrowsAsync<ConnectionFailedException>(() => client.SignIn());
        Assert.False(client.IsReady);
        // Waits until the client has noticed the loss, so that the second attempt starts from a
        // settled state.
        await Until(() => client.Do(() => ZenkPlayerApi.Instance.ClientService.ConnectionState) == ConnectionState.ConnectionFailed);

        await client.SignIn();
        Assert.True(client.IsReady);
    }

    [Fact]
    public async Task A_lost_connection_is_reported_on_the_main_thread_and_restored_without_a_new_sign_in()
    {
        using var client = new GameClient(_server);
        var told = new ConcurrentQueue<bool>();
        // Notes for each report whether it ran on the main thread, and is added before the sign-in
        // so that no loss is missed.
        client.Do(() => ZenkPlayerApi.Instance.ConnectionFailedEvent.AddListener(_ => told.Enqueue(client.IsOnMainThread)));
        await client.SignIn();

        for (var times = 1; times <= 3; times++)
        {
            _server.Cut();
            // Waiting for the count to match exactly makes each round begin only after the loss
            // has been reported.
            await Until(() => told.Count == times);
            Assert.False(client.IsReady);
            await client.Reconnect();
            Assert.True(client.IsReady);
        }
        Assert.All(told, Assert.True);
        Assert.Single(_server.CalledMethods, "encryptedAuth");
        // One handshake from the sign-in and one from each of the three reconnections, all with
        // the same ticket.
        Assert.Equal(4, _server.CalledMethods.Count(method => method == "protoHandshake"));
    }

    [Fact]
    public async Task Ten_clients_in_one_process_sign_in_independently()
    {
        // Each service has its own name for a ticket and must send the right one.
        _server.On(
            "encryptedAuth",
            call => new GoogleAuthResponse { Ticket = "of " + GoogleAuthRequest.Parser.ParseFrom(call.Params[0].One).AuthGoogle.AuthCode }
        );
        var clients = Enumerable.Range(0, 10).Select(_ => new GameClient(_server)).ToList();
        await Task.WhenAll(clients.Select((client, i) => client.SignIn("player " + i)));

        for (var i = 0; i < clients.Count; i++)
        {
            Assert.True(clients[i].IsReady);
            // Instance is static, yet each client has to find its own services through it. A
            // mix-up would show here as the ticket of another player.
            Assert.Equal("of player " + i, clients[i].Do(() => ZenkPlayerApi.Instance.Ticket));
        }
        // Ending one client must not end the others, although they live in the same process.
        clients[0].Dispose();
        Assert.All(clients.Skip(1), client => Assert.True(client.IsReady));
        clients.Skip(1).ToList().ForEach(client => client.Dispose());
    }

    [Fact]
    public async Task Data_is_loaded_in_parallel()
    {
        using var client = new GameClient(_server);
        // With every answer held back for half a second, calls made side by side pile up at the
        // server, whereas calls made in turn would never exceed one.
        _server.Delay = TimeSpan.FromMilliseconds(500);
        await client.SignIn();
        Assert.True(_server.MostWaiting >= 5, $"At most {_server.MostWaiting} calls were made at the same time");
    }

    [Fact]
    public async Task Events_that_arrive_while_the_client_loads_are_raised_when_it_is_ready()
    {
        using var client = new GameClient(_server);
        _server.On(
            "getPlayerFriends",
            _ =>
            {
                var friend = new PlayerFriend { Player = new Player { Id = "early" } };
                // The request is pushed while the list of friends is still loading, and the list
                // itself comes back empty. A count of one can therefore only come from the event,
                // which must not be lost or overwritten by the loaded data.
                _server.Push("FriendsRemoteEventListener", "onNewFriendshipRequest", friend);
                return Array.Empty<PlayerFriend>();
            }
        );
        await client.SignIn();
        await Until(() => client.Do(() => ZenkFriendsService.Instance!.GetFriendshipRequestCount()) == 1);
    }

    [Fact]
    public async Task An_unreadable_invitation_does_not_prevent_a_sign_in()
    {
        using var client = new GameClient(_server);
        var sender = new PlayerFriend { Player = new Player { Id = "sender" } };
        // Here the unusable invitation also lacks a lobby id, so even reporting it must not rely
        // on that id being set.
        _server.On(
            "getInvitesToLobby",
            _ =>
                new[]
                {
                    new LobbyInvite { InviteSender = sender, PlayerType = (Korvanth.Zenk.Protobuf.LobbyPlayerType)7 },
                    new LobbyInvite
                    {
                        InviteSender = sender,
                        PlayerType = Korvanth.Zenk.Protobuf.LobbyPlayerType.Member,
                        LobbyId = "sound",
                    },
                }
        );
        await client.SignIn();
        Assert.Equal("sound", Assert.Single(client.Do(() => ZenkLobbyService.Instance!.LobbyInvitesIncoming)).LobbyId);
    }

    [Fact]
    public async Task Random_answers_make_a_sign_in_fail_without_blocking_the_client()
    {
        // The fixed seed makes the generator produce the same sequence of numbers in each run.
        var dice = new Random(5);
        using var client = new GameClient(_server);
        _server.Otherwise = _ =>
        {
            // Between 0 and 39 random bytes. About a quarter of the answers are marked as null,
            // and about a third carry an array entry as well.
            var bytes = new byte[dice.Next(40)];
            dice.NextBytes(bytes);
            var value = new BinaryValue { IsNull = dice.Next(4) == 0, One = ByteString.CopyFrom(bytes) };
            if (dice.Next(3) == 0)
                value.Array.Add(ByteString.CopyFrom(bytes));
            return value;
        };
        // The credential is still answered properly, so the failures come from the steps after it.
        // Each attempt has to end with an exception; one that hung would block the loop.
        for (var i = 0; i < 30; i++)
            await Assert.ThrowsAnyAsync<Exception>(() => client.SignIn());

        // Empty values are valid answers, so the same client has to recover after thirty failures.
        _server.Otherwise = _ => new BinaryValue();
        await client.SignIn();
        Assert.True(client.IsReady);
    }

    private sealed class OddCredential : ICredential
    {
        public override string ToString() => "my secret";
    }
}
