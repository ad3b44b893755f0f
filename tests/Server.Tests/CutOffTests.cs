/*
 * Tests how a server in a Town treats connections that break off, stop reading or read slowly.
 * Residents act as ordinary clients, while a RawLine sends calls without waiting and leaves it to
 * the test when an answer is read. The cuts happen in real time, but long silences pass at once,
 * because the tests skip the town's clock ahead.
 */
using Google.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

public class CutOffTests
{
    [Fact]
    public void Lost_connections_during_loading_leave_nothing_behind()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Call<IChatRemoteService>().SendFriendMsg(bo.Id, "Are you there?", default);
        bo.Friends.SendFriendRequest(ada.Id, default);
        // Taken from ada, whose loading is not cut. Both accounts are new, so bo must end with the
        // same amounts.
        var before = (ada.Coins, ada.Gold, ada.Inventory.GetPlayerInventory(default).InventoryItems.Count);

        // The cuts come 0, 3, 6 and so on up to 27 ms after loading starts, so that they meet it
        // at different steps.
        for (var cut = 0; cut < 10; cut++)
        {
            bo.ComeBack();
            var loading = Task.Run(bo.Load);
            Thread.Sleep(cut * 3);
            bo.Connection.TcpClient!.Client.Close(0);
            // A quick load may have ended before.
            Record.Exception(() => loading.GetAwaiter().GetResult());
        }

        bo.Reconnect();
        Assert.Equal(1, bo.Call<IChatRemoteService>().GetUnreadChatUsersCount(default));
        Assert.Equal([bo.Id], ada.Friends.GetPlayerFriendsIds([RelationshipStatus.RequestInitiator], default));
        Assert.Equal(before, (bo.Coins, bo.Gold, bo.Inventory.GetPlayerInventory(default).InventoryItems.Count));
    }

    [Fact]
    public void Clients_that_stop_reading_are_disconnected_without_delaying_others()
    {
        using var town = new Town();
        var (deaf, other) = (town.SignIn("deaf"), town.SignIn("other"));
        for (var file = 0; file < 8; file++)
            deaf.Call<IStorageRemoteService>().WriteFile("file" + file, new byte[250 * 1024], default);
        using var line = new RawLine(town.Port);
        line.Send(RawLine.Call("HandshakeRemoteService", "protoHandshake", new Handshake { Ticket = deaf.Ticket }.ToByteString()));
        // Each answer holds 8 files of 250 KiB, about 2 MB. Fifty of them, unread, are far more
        // than socket buffers usually take, so the server's writes get stuck.
        for (var asked = 0; asked < 50; asked++)
            line.Send(RawLine.Call("StorageRemoteService", "readAllFiles"));

        Assert.Equal(other.Id, other.Player.GetCurrentPlayer(default).Id);
        Patience.Until(
            () => other.Friends.GetPlayerFriend(deaf.Id, default).Player.PlayerStatus.OnlineStatus == OnlineStatus.StateOffline,
            () => town.Lines.Skip(TimeSpan.FromSeconds(60))
        );
    }

    [Fact]
    public void A_large_answer_over_a_slow_line_is_not_taken_for_silence()
    {
        using var town = new Town();
        var slow = town.SignIn("slow");
        for (var file = 0; file < 8; file++)
            slow.Call<IStorageRemoteService>().WriteFile("file" + file, new byte[250 * 1024], default);
        using var line = new RawLine(town.Port, buffer: 256 * 1024);
        line.Send(RawLine.Call("HandshakeRemoteService", "protoHandshake", new Handshake { Ticket = slow.Ticket }.ToByteString()));
        line.ReadAnswer();
        for (var asked = 0; asked < 6; asked++)
            line.Send(RawLine.Call("StorageRemoteService", "readAllFiles"));

        // An answer takes ten minutes. The server reads nothing meanwhile, because more calls are waiting.
        line.ReadAnswer();
        for (var minute = 0; minute < 10; minute++)
        {
            town.Lines.Skip(TimeSpan.FromMinutes(1));
            // The skipped minute counts as silence until bytes move again. Reading 8 KiB at a time
            // must bring it below a minute, so progress in sending is a sign of life.
            Patience.Until(() => GetSilence() < TimeSpan.FromMinutes(1), () => line.Read(8 * 1024));
        }
        line.Read(4 * 1000 * 1000);

        // A player whose session was dropped also fails the test here, because the result of Find
        // is used at once.
        TimeSpan GetSilence() => town.Server.Do(backend => backend.Sessions.Find(slow.Id)!.Connection.Silence);
    }
}
