/*
 * Drives the PhotonAsync room operations on real clients against a local bench and checks how they
 * end: with success, or with an exception that carries the reason. The calls go through Run, which
 * starts an operation on one client, steps the bench until its task is complete and checks that no
 * message listener is left behind. The tests are long scripts in which each step starts from the
 * connection and room that the steps before it left, so their order can't be changed freely.
 */
namespace Korvanth.Vashmere.Tests.Net;

public sealed class RoomOperationTests
{
    /// <summary>
    /// Not async: it blocks until the task is complete and then hands it back, so a failed
    /// operation only throws when the caller awaits. The listener check therefore also covers
    /// operations that fail.
    /// </summary>
    private static Task Run(Bench bench, Client client, Func<Task> operation)
    {
        var task = client.Do(operation);
        bench.Until(() => task.IsCompleted, seconds: 30);
        bench.Step();
        client.Do(() => Assert.Empty(PhotonNetworkExtension.MessageListeners));
        return task;
    }

    [Fact]
    public async Task Room_operations_succeed_or_report_the_reason()
    {
        using var bench = new Bench(clients: 2);
        var (one, two) = (bench[0], bench[1]);
        // Neither call may throw, although the client has joined no room yet. They leave the peer
        // Disconnected, which the refusal of CreateRoom then reports.
        await Run(bench, one, PhotonAsync.LeaveRoom);
        await Run(bench, one, PhotonAsync.Disconnect);
        var refused = await Assert.ThrowsAsync<PhotonStateException>(() =>
            Run(bench, one, () => PhotonAsync.CreateRoom("r", null, null, null))
        );
        Assert.Equal(("CreateRoom", PeerState.Disconnected), (refused.Operation, refused.ConnectionState));
        await Assert.ThrowsAsync<ReconnectException>(() => Run(bench, one, () => PhotonAsync.ReconnectAndRejoin(true)));

        foreach (var client in bench.Clients)
            await Run(bench, client, () => PhotonAsync.Connect("127.0.0.1", bench.RoomPort, "", "1.0"));
        // PlayerTtl keeps the place of an absent player for 60000 milliseconds. Without it, the
        // second client could not rejoin further down.
        await Run(bench, one, () => PhotonAsync.CreateRoom("room", new RoomOptions { PlayerTtl = 60000 }, null, null));
        var exists = await Assert.ThrowsAsync<PhotonCreateRoomException>(() =>
            Run(bench, two, () => PhotonAsync.CreateRoom("room", null, null, null))
        );
        Assert.EndsWith($"Code: {exists.Code}, Description: {exists.Description}", exists.ToString());
        var missing = await Assert.ThrowsAsync<PhotonJoinRoomException>(() =>
            Run(bench, two, () => PhotonAsync.JoinRoom("nowhere", null, true))
        );
        Assert.EndsWith("(parameters null : False)", missing.Message);
        Assert.Null(two.Do(missing.GetJoinErrorMsg));
        // A room exists by now, but 77 as the second argument matches none. The same call with 0
        // finds the room below.
        var none = await Assert.ThrowsAsync<PhotonJoinRoomException>(() =>
            Run(bench, two, () => PhotonAsync.JoinRandomRoom(null, 77, default, null, null, null, true))
        );
        Assert.EndsWith("(parameters null : True)", none.Message);

        // The message queue has to stay stopped after the join, and the leave that follows must
        // complete in that state.
        await Run(bench, two, () => PhotonAsync.JoinRandomRoom(null, 0, default, null, null, null, isMessageQueueRunning: false));
        Assert.False(two.Do(() => PhotonNetwork.isMessageQueueRunning));
        await Run(bench, two, PhotonAsync.LeaveRoom);
        await Run(bench, two, () => PhotonAsync.RejoinRoom("room", true));
        // Number 2 was given out at the first join. Getting it again shows that the client took
        // back its old place and did not enter as a new player.
        Assert.Equal(2, two.Do(() => PhotonNetwork.player.actorID));
        await Run(bench, two, PhotonAsync.Disconnect);
        await Run(bench, two, () => PhotonAsync.ReconnectAndRejoin(true));
        Assert.True(two.Do(() => PhotonNetwork.inRoom));

        // The first client is still in the room, so its LeaveRoom is cut off by the server. The
        // exception has to name that cause and the address that was lost.
        bench.Rooms.Close();
        var lost = await Assert.ThrowsAsync<PhotonConnectionFailedException>(() => Run(bench, one, PhotonAsync.LeaveRoom));
        Assert.Equal((DisconnectCause.ServerLogic, $"127.0.0.1:{bench.RoomPort}"), (lost.DisconnectCause, lost.ServerAddress));
    }

    /// <summary>
    /// The guest's operations are cut off one by one, and after each failure the script tries to
    /// connect or rejoin again. This shows that a failed operation leaves nothing that blocks the
    /// next one.
    /// </summary>
    [Fact]
    public async Task An_operation_reports_a_lost_connection_and_can_be_repeated()
    {
        using var bench = new Bench(clients: 2);
        bench.RoomLinks = new()
        {
            DelayMs = 80,
            JitterMs = 20,
            Loss = 0.05,
            Seed = 4,
        };
        var (host, guest) = (bench[0], bench[1]);
        await Connect(host);
        await Run(bench, host, () => PhotonAsync.CreateRoom("room", new RoomOptions { PlayerTtl = 600000 }, null, null));
        // A timeout of 1000 milliseconds keeps the many lost connections short. The fixed user id
        // lets the room recognise the guest on a rejoin after a fresh Connect.
        guest.Do(() => (PhotonNetwork.disconnectTimeout, PhotonNetwork.Client.authentication.UserId) = (1000, "guest"));

        await Fails(() => PhotonAsync.Connect("127.0.0.1", bench.RoomPort, "", "1.0"));
        await Connect(guest);
        await Fails(() => PhotonAsync.CreateRoom("another", null, null, null));
        await Connect(guest);
        await Fails(() => PhotonAsync.JoinRandomRoom(null, 0, default, null, null, null, true));
        await Connect(guest);
        await Run(bench, guest, () => PhotonAsync.JoinRoom("room", null, true));
        await Fails(PhotonAsync.LeaveRoom);
        await Fails(() => PhotonAsync.ReconnectAndRejoin(true));
        await Connect(guest);
        await Fails(() => PhotonAsync.RejoinRoom("room", true));
        // No Connect comes first here: this one call has to restore both the connection and the
        // place in the room.
        await Run(bench, guest, () => PhotonAsync.ReconnectAndRejoin(true));
        Assert.Equal(2, host.Do(() => PhotonNetwork.playerList.Length));

        Task Connect(Client client) => Run(bench, client, () => PhotonAsync.Connect("127.0.0.1", bench.RoomPort, "", "1.0"));

        async Task Fails(Func<Task> operation)
        {
            var failure = await Assert.ThrowsAsync<PhotonConnectionFailedException>(() =>
                Run(
                    bench,
                    guest,
                    () =>
                    {
                        // The operation starts before the cable is pulled, in the same call on the
                        // client. Its answer can't have arrived yet, so only the timeout can end
                        // the task.
                        var task = operation();
                        Bench.PullCable(PhotonNetwork.Client);
                        return task;
                    }
                )
            );
            Assert.Equal(DisconnectCause.ClientTimeout, failure.DisconnectCause);
            Assert.False(guest.Do(() => PhotonNetwork.connected));
        }
    }

    [Fact]
    public void A_refusal_by_the_rules_of_a_match_contains_the_reason()
    {
        using var client = new Client();
        // A code of 2 yields the message, while code 0 yields null even though the same message is
        // present.
        Assert.Equal("closed", new PhotonJoinRoomException(32752, """{"Code":2,"Message":"closed"}""", null).GetJoinErrorMsg()!.Message);
        Assert.Null(new PhotonJoinRoomException(32752, """{"Code":0,"Message":"closed"}""", null).GetJoinErrorMsg());
        Assert.Equal("exception", Assert.Throws<ArgumentNullException>(() => new AsyncResult(null!)).ParamName);
    }
}
