/*
 * Tests friendship, blocking and chat between two residents of a Town. One of them makes a call,
 * and the test checks the status that the caller gets back as well as the event that reaches the
 * other. Hears waits for an event by its name, HasNotHeard asserts that none came, and Refusal
 * gives the error code of a refused call. Limits per time follow the town's clock, so tests stop
 * it or skip it ahead.
 */
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class FriendsTests
{
    [Fact]
    public void Two_players_become_friends_and_see_each_other()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));

        // A status describes the other player as the caller sees them: for ada, bo is the
        // recipient, and for bo, ada is the initiator.
        Assert.Equal(RelationshipStatus.RequestRecipient, ada.Friends.SendFriendRequest(bo.Id, default));
        Assert.Equal(RelationshipStatus.RequestInitiator, bo.Hears<PlayerFriend>("onNewFriendshipRequest").RelationshipStatus);
        Assert.Equal([ada.Id], bo.Friends.GetPlayerFriendsIds([RelationshipStatus.RequestInitiator], default));
        Assert.Equal(RelationshipStatus.Friend, bo.Friends.AcceptFriendRequest(ada.Id, default));
        Assert.Equal(bo.Id, ada.Hears<PlayerFriend>("onFriendAdded").Player.Id);

        // Spaces at both ends and the control character are removed, and friends are told the
        // cleaned name.
        bo.Player.SetPlayerName("  Bo the\u0007 Brave ", default);
        Assert.Equal([bo.Id, "Bo the Brave"], ada.Hears("onFriendNameChanged"));
        bo.Player.SetAwayStatus(default);
        Assert.Equal(OnlineStatus.StateAway, ((PlayerStatus)ada.Hears("onPlayerStatusChanged")[1]!).OnlineStatus);
        // Dispose ends bo's connection. Nobody calls a method to go offline, so the event must
        // come from the lost connection.
        bo.Dispose();
        Assert.Equal(OnlineStatus.StateOffline, ((PlayerStatus)ada.Hears("onPlayerStatusChanged")[1]!).OnlineStatus);
        Assert.Equal(
            ["Bo the Brave"],
            ada.Friends.GetPlayerFriends([RelationshipStatus.Friend], 0, int.MaxValue, default).Select(friend => friend.Player.Name)
        );
        // The search ignores case and finds a part of the name.
        Assert.Equal([bo.Id], ada.Friends.SearchPlayers("the BRAVE", 0, 20, default).Select(friend => friend.Player.Id));
    }

    [Fact]
    public void Blocked_players_can_neither_write_nor_send_requests_or_invitations()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        // This request crosses ada's. No accept call follows, yet the block below reaches bo as
        // the end of a friendship.
        bo.Friends.SendFriendRequest(ada.Id, default);

        Assert.Equal(RelationshipStatus.Blocked, ada.Friends.BlockFriend(bo.Id, default));
        Assert.Equal([ada.Id], bo.Hears("onFriendRemoved"));
        Assert.Equal(3102, Refusal(() => bo.Friends.SendFriendRequest(ada.Id, default)));
        Assert.Equal(3102, Refusal(() => bo.Call<IChatRemoteService>().SendFriendMsg(ada.Id, "hello?", default)));
        // Only a member of a clan has something to invite to, so bo needs one before the refusal
        // can be due to the block.
        bo.Clan.CreateClan("ABC", "Early Birds", ClanType.Closed, default);
        Assert.Equal(3102, Refusal(() => bo.Clan.InviteToClan(ada.Id, default)));
        Assert.Empty(bo.Friends.SearchPlayers(ada.Id, 0, 20, default));
        // Unblocking gives None and not Friend: the old friendship stays ended, and a new request
        // is needed.
        Assert.Equal(RelationshipStatus.None, ada.Friends.UnblockFriend(bo.Id, default));
        Assert.Equal(RelationshipStatus.RequestRecipient, bo.Friends.SendFriendRequest(ada.Id, default));
    }

    [Fact]
    public void An_ignored_request_does_not_come_back_as_a_new_one()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        bo.Friends.SendFriendRequest(ada.Id, default);
        ada.Hears("onNewFriendshipRequest");
        ada.Friends.IgnoreFriendRequest(bo.Id, default);
        bo.Friends.RevokeFriendRequest(ada.Id, default);
        // Without this minute the second request would be refused with 3104, because requests to
        // the same player are limited per time.
        town.Clock.Skip(TimeSpan.FromMinutes(1));

        // The sender gets the usual status and learns nothing of being ignored. The request is
        // stored all the same, so ada can still accept it below, but no event announces it.
        Assert.Equal(RelationshipStatus.RequestRecipient, bo.Friends.SendFriendRequest(ada.Id, default));
        ada.HasNotHeard("onNewFriendshipRequest");
        Assert.Equal(RelationshipStatus.Friend, ada.Friends.AcceptFriendRequest(bo.Id, default));
    }

    [Fact]
    public void Who_sends_a_request_to_somebody_no_longer_ignores_theirs()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        bo.Friends.SendFriendRequest(ada.Id, default);
        ada.Friends.IgnoreFriendRequest(bo.Id, default);
        bo.Friends.RevokeFriendRequest(ada.Id, default);
        town.Clock.Skip(TimeSpan.FromMinutes(1));
        // Ada's own request ends her ignoring of bo. It must stay ended after the friendship is
        // over, so bo's last request shows up in her list.
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        bo.Friends.RemoveFriend(ada.Id, default);

        bo.Friends.SendFriendRequest(ada.Id, default);
        Assert.Equal([bo.Id], ada.Friends.GetPlayerFriendsIds([RelationshipStatus.RequestInitiator], default));
    }

    [Fact]
    public void Each_player_reads_and_deletes_their_own_copy_of_a_conversation()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var (adas, bos) = (ada.Call<IChatRemoteService>(), bo.Call<IChatRemoteService>());

        adas.SendFriendMsg(bo.Id, "one", default);
        adas.SendFriendMsg(bo.Id, "two", default);
        Assert.Equal("one", bo.Hears<UserMessage>("onMsgFromFriend").Message);
        // This counts people and not messages: two unread messages from ada make 1.
        Assert.Equal(1, bos.GetUnreadChatUsersCount(default));
        Assert.Equal(
            (2, "two", ada.Id),
            bos.GetChatUsers(default).Select(chat => (chat.UnreadMsgsCount, chat.Message, chat.Player.Player.Id)).Single()
        );
        bos.ReadFriendMsgs(ada.Id, default);
        Assert.Equal(0, bos.GetUnreadChatUsersCount(default));
        // The newest message comes first. Ada's copy shows as read because bo has read his.
        Assert.Equal(
            [("two", true), ("one", true)],
            adas.GetFriendMsgs(bo.Id, new Offset { Length = 10 }, default).Select(line => (line.Message, line.IsRead))
        );

        // Only bo's copy goes. Ada's two messages must remain, or one player could erase what the
        // other keeps.
        bos.DeleteFriendMsgs(ada.Id, default);
        Assert.Empty(bos.GetChatUsers(default));
        Assert.Empty(bos.GetFriendMsgs(ada.Id, new Offset { Length = 10 }, default));
        Assert.Equal(2, adas.GetFriendMsgs(bo.Id, new Offset { Length = 10 }, default).Length);
        ada.HasNotHeard("onMsgFromFriend");
    }

    [Fact]
    public void The_number_of_chat_messages_per_time_is_limited()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // With a running clock the allowance could refill between the calls, and the sixth message
        // might pass.
        town.Clock.IsRunning = false;
        var chat = ada.Call<IGlobalChatRemoteService>();
        // Writing to a channel needs a subscription to it, otherwise the call is refused with
        // 2002.
        Assert.Equal(2002, Refusal(() => chat.SendGlobalChatMessage("global_chat_1", "hi", default)));
        foreach (var player in (Resident[])[ada, bo])
            player.Call<IZenkRemoteService>().Subscribe("global_chat_1", default);

        // Five messages use up the allowance, the sixth gets 3104, and five seconds later there is
        // room for at least one more.
        for (var line = 0; line < 5; line++)
            chat.SendGlobalChatMessage("global_chat_1", "hi", default);
        Assert.Equal(3104, Refusal(() => chat.SendGlobalChatMessage("global_chat_1", "hi", default)));
        Assert.Equal(ada.Id, bo.Hears<GlobalChatUserMessage>("onIncomingGlobalChatMessage").SenderId);
        // A global message also goes back to its sender, unlike a message to a friend.
        ada.Hears("onIncomingGlobalChatMessage");
        town.Clock.Skip(TimeSpan.FromSeconds(5));
        chat.SendGlobalChatMessage("global_chat_1", "hi", default);
    }
}
