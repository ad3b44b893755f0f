/*
 * Checks what players can do with each other outside a party: friendship, private and public chat,
 * blocking, profiles, names, and joining a friend's match. A test lets one client act, by clicks
 * or by a service call, and polls the other client's screen or services until the effect arrives.
 * Write, AwaitText and Befriend carry the steps that tests share. Checks that something does not
 * happen first run the clients for a moment, so that a late effect would still be caught.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

public class PeopleTests
{
    [Fact]
    public void Two_players_become_friends_chat_and_block_each_other()
    {
        using var bed = new MenuBed("Anna", "Ben");
        // Both players have the page in question open before anything is sent, so the request has
        // to show up without reopening it.
        bed.Click(1, "Sidebar/Friends");
        bed.Click(1, "Tabs/Requests");
        bed.Click(0, "Sidebar/Friends");
        bed.Click(0, "Tabs/Find");
        Write(bed, 0, "Find/Search/Field", "Ben");
        bed.Click(0, "Row0/First");
        AwaitText(bed, 0, "Cancel request");

        // Both see on their open pages what the other one does.
        AwaitText(bed, 1, "Anna");
        bed.Click(1, "Row0/First");
        // By the second click of a double click, the button already offers a chat.
        var button = bed[1].Do(() => Scenes.FindAll<FriendActionButton>().First(action => action.SceneObject.Name == "First"));
        Assert.Equal("Message", bed[1].Do(() => button.GetComponentInChildren<Label>()!.Text));
        // This click must have no effect: the button already reads "Message", yet the chat stays
        // closed.
        bed[1].Input.Click(button);
        bed.Run(0.1);
        Assert.False(bed[1].Do(() => ChatController.Instance!.IsOpened));

        // Ben's answer must also change Anna's open page, where the offer to cancel the request
        // disappears.
        bed.Until(() => bed[0].Do(() => !Scenes.FindAll<Label>().Any(label => label.Text == "Cancel request")));
        Assert.Single(bed[0].Do(() => ZenkFriendsService.Instance!.GetFriends()));

        // A blank message is not sent, and rich-text markup is shown as plain text.
        bed.Click(0, "Tabs/Friends");
        bed.Click(0, "Row0");
        bed.ClickText(0, "Message");
        Write(bed, 0, "Talk/Write/Field", "   ");
        Write(bed, 0, "Talk/Write/Field", "Hello <b>Ben</b>");
        AwaitText(bed, 0, "Hello  b Ben /b");
        Assert.False(bed[0].Do(() => Dialogs.AreOpen));
        bed.Until(() => bed[1].Do(() => ChatController.Instance!.NotificationCount) == 1);
        bed.Click(1, "Sidebar/Messages");
        bed.Click(1, "Chats/List/Content/Row0");
        AwaitText(bed, 1, "Hello  b Ben /b");
        // Opening the conversation marks it as read in the chat service too, not just in the
        // menu's counter.
        bed.Until(() => bed[1].Do(() => ZenkChatService.Instance!.GetUnreaChatsCount()) == 0);

        // Ben's message appears in the open conversation at once, and counts as read.
        Write(bed, 1, "Talk/Write/Field", "Hi!");
        AwaitText(bed, 0, "Hi!");
        bed.Until(() => bed[0].Do(() => ChatController.Instance!.NotificationCount) == 0);

        // In the public chat, everybody receives all messages, even their own.
        for (var i = 0; i < 2; i++)
        {
            bed.Click(i, "ChatController/Tabs/Everybody");
            bed.Until(() => bed[i].Do(() => ZenkGlobalChatService.Instance!.IsSubscribed));
        }
        // The longer path names the field of the public chat, as "Talk/Write/Field" alone would
        // also fit the one for friends.
        Write(bed, 0, "Everybody/Talk/Write/Field", "Who plays?");
        AwaitText(bed, 0, "Who plays?");
        AwaitText(bed, 1, "Who plays?");

        // A deleted conversation no longer counts as unread.
        var (anna, ben) = (bed.Residents.IdOf(0), bed.Residents.IdOf(1));
        bed.Residents.Await(0, () => ZenkChatService.Instance!.SendFriendMsg(ben, "Bye"));
        // The count must reach 1 before the conversation is deleted. Otherwise the wait for 0
        // could pass before the message has arrived. Ben is on the public tab, so the message
        // stays unread until then.
        bed.Until(() => bed[1].Do(() => ChatController.Instance!.NotificationCount) == 1);
        bed.Residents.Await(1, () => ZenkChatService.Instance!.DeleteFriendMsgs(anna));
        bed.Until(() => bed[1].Do(() => ChatController.Instance!.NotificationCount) == 0);
        // The deletion emptied Ben's conversation, and this message gives his list a row again for
        // the click below.
        bed.Residents.Await(0, () => ZenkChatService.Instance!.SendFriendMsg(ben, "See you"));

        // Messages of a blocked player don't arrive.
        var friend = bed[0].Do(() => ZenkFriendsService.Instance!.GetFriend(ben)!);
        bed.Residents.Await(0, () => ZenkFriendsService.Instance!.BlockFriend(friend));
        bed.Click(1, "ChatController/Tabs/Friends");
        bed.Click(1, "Chats/List/Content/Row0");
        Write(bed, 1, "Talk/Write/Field", "Are you there?");
        // The refusal is shown to the sender, on Ben's own screen.
        AwaitText(bed, 1, "doesn't want messages");

        // Anna's view of the blocked player offers the way back.
        bed.Residents.Await(0, () => ProfileManager.Instance.ShowPlayerProfileAsync(ben));
        AwaitText(bed, 0, "Unblock");
    }

    [Fact]
    public void Messages_stay_unread_until_the_player_sees_them()
    {
        using var bed = new MenuBed("Anna", "Ben");
        var (anna, ben) = (bed.Residents.IdOf(0), bed.Residents.IdOf(1));
        Befriend(bed);
        // The conversation is opened and closed once, so the next message arrives for one that was
        // on screen before but no longer is.
        bed[0].Do(() => ChatController.Instance!.OpenChat(ben));
        bed.Run(0.5);
        bed[0].Do(() => ChatController.Instance!.CloseFriendChat(ben));
        Tell("The conversation is closed");
        bed.Click(0, "Chats/List/Content/Row0");
        AwaitText(bed, 0, "The conversation is closed");
        bed.Until(() => Unread() == 0);

        // The profile lies over the open conversation. A message must stay unread beneath it,
        // until Escape uncovers the conversation and it counts as read.
        bed.Residents.Await(0, () => ProfileManager.Instance.ShowPlayerProfileAsync(ben));
        bed.Run(0.5);
        Tell("A profile covers it");
        bed[0].Input.Tap(Key.Escape);
        bed.Until(() => Unread() == 0);

        // A message that arrives before the older ones is shown once.
        var line = bed.Residents.Bench.Line;
        bed.Click(0, "Sidebar/Friends");
        bed.Click(0, "Sidebar/Messages");
        // Old calls are cleared so that the wait below can only be met by the request for the
        // messages that this click sends.
        line.Calls.Clear();
        // The history is asked for with a delay of one second. Once the request is out, the delay
        // is removed, so the new message overtakes the answer.
        line.Delay = TimeSpan.FromSeconds(1);
        bed.Click(0, "Chats/List/Content/Row0");
        // The search leaves out the first letter because the comparison is case-sensitive; it
        // finds both "FriendMsgs" and "friendMsgs".
        bed.Until(() => line.Calls.Any(call => call.Contains("riendMsgs", StringComparison.Ordinal)));
        line.Delay = TimeSpan.Zero;
        bed.Residents.Await(1, () => ZenkChatService.Instance!.SendFriendMsg(anna, "A slow connection"));
        // Three messages are enough to go on, and the half second after that gives a duplicate
        // time to appear. The exact comparison, newest first, would then fail.
        bed.Until(() => bed[0].Do(() => Scenes.FindFirst<ChatMessagesScrollView>()!.Items.Count) > 2);
        bed.Run(0.5);
        Assert.Equal(
            ["A slow connection", "A profile covers it", "The conversation is closed"],
            bed[0].Do(() => Scenes.FindFirst<ChatMessagesScrollView>()!.Items.Select(message => message.Message).ToArray())
        );

        // Sends a message from Ben and checks that it stays unread: the count must reach 1 and
        // still be 1 half a second later. The count has to be 0 before the call, or the first wait
        // proves nothing.
        void Tell(string text)
        {
            bed.Residents.Await(1, () => ZenkChatService.Instance!.SendFriendMsg(anna, text));
            bed.Until(() => Unread() == 1);
            bed.Run(0.5);
            Assert.Equal(1, Unread());
        }
        int Unread() => bed[0].Do(() => ChatController.Instance!.NotificationCount);
    }

    [Fact]
    public void The_public_chat_offers_only_what_is_possible()
    {
        using var bed = new MenuBed("Anna", "Ben");
        for (var i = 0; i < 2; i++)
        {
            bed.Click(i, "Sidebar/Messages");
            bed.Click(i, "ChatController/Tabs/Everybody");
            bed.Until(() => bed[i].Do(() => ZenkGlobalChatService.Instance!.IsSubscribed));
        }
        // Anna has no clan that others could join.
        bed.Click(0, "Everybody/Talk/Preset");
        // Single shows that the popup has just one entry, so nothing about a clan is offered.
        Assert.Single(bed[0].Do(() => Scenes.FindFirst<PresetsView>()!.GetComponentsInChildren<PopupItemView>()));
        bed.ClickText(0, "Add friend");
        // Ben sees the message and its button, until they are friends.
        bed.Until(() => CountOffers() == 2);
        // Friendship takes away the button but leaves the message, so the number of labels falls
        // from 2 to 1.
        Befriend(bed);
        bed.Until(() => CountOffers() == 1);

        int CountOffers() => bed[1].Do(() => Scenes.FindAll<Label>().Count(label => label.Text == "Add friend"));
    }

    /// <summary>
    /// Ben asks and Anna accepts, with her client first fetching the entry that AcceptFriendRequest
    /// needs. The wait wants exactly one friend in Ben's list, so he must have none before.
    /// </summary>
    private static void Befriend(MenuBed bed)
    {
        var (anna, ben) = (bed.Residents.IdOf(0), bed.Residents.IdOf(1));
        bed.Residents.Await(1, () => ZenkFriendsService.Instance!.SendFriendRequest(anna));
        bed.Residents.Await(
            0,
            async () => await ZenkFriendsService.Instance!.AcceptFriendRequest(await ZenkFriendsService.Instance.GetFriendAsync(ben))
        );
        bed.Until(() => bed[1].Do(() => ZenkFriendsService.Instance!.GetFriends().Length) == 1);
    }

    [Fact]
    public void A_former_friend_can_be_added_again_from_every_list()
    {
        using var bed = new MenuBed("Anna", "Ben");
        var (anna, ben) = (bed.Residents.IdOf(0), bed.Residents.IdOf(1));
        Befriend(bed);
        // The clan is open, so Ben's request makes him a member without Anna's consent.
        bed.Residents.Await(0, () => ZenkClanService.Instance!.CreateClanAsync("FOX", "Foxes", ZenkClanType.Opened));
        var clan = bed[0].Do(() => ZenkClanService.Instance!.GetClan().Id);
        bed.Residents.Await(1, () => ZenkClanService.Instance!.RequestToJoinClanAsync(clan));
        bed.Residents.Await(1, () => ZenkChatService.Instance!.SendFriendMsg(anna, "Hello"));
        // Ben is invited to this lobby but doesn't join, which makes the invitation the third
        // place that knows him.
        bed.Residents.Await(0, () => ZenkLobbyService.Instance!.CreateLobby(LobbyKeys.FriendLobby, ZenkLobby.LobbyType.Private, 5, 0));
        bed.Residents.Await(0, () => ZenkLobbyService.Instance!.InviteMemberToLobby(ben));
        // Chat, clan and lobby learn of Ben separately, so the check waits until all three have an
        // entry.
        bed.Until(() => Seen().Length == 3);
        Assert.All(Seen(), status => Assert.Equal(RelationshipStatus.Friend, status));

        var friend = bed[0].Do(() => ZenkFriendsService.Instance!.GetFriend(ben)!);
        // One removal has to reach all three entries; a stale one would still call Ben a friend.
        bed.Residents.Await(0, () => ZenkFriendsService.Instance!.RemoveFriend(friend));
        bed.Until(() => Seen().All(status => status == RelationshipStatus.None));

        // A conversation is only deleted after a question.
        bed.Click(0, "Sidebar/Messages");
        bed.Click(0, "Chats/List/Content/Row0");
        bed.Run(0.5);
        bed[0].Input.Click(bed[0].Do(() => Scenes.FindFirst<ChatMessagesToolbar>()!));
        bed.Run(0.1);
        bed.ClickText(0, "Delete chat");
        bed.Until(() => bed[0].Do(() => Dialogs.AreOpen));
        // The question is open but not answered, so the conversation must still exist. Enter then
        // confirms the deletion.
        Assert.NotNull(bed[0].Do(() => ZenkChatService.Instance!.GetFriendChat(ben)));
        bed[0].Input.Tap(Key.Enter);
        bed.Until(() => bed[0].Do(() => ZenkChatService.Instance!.GetFriendChat(ben)) == null);

        // Collects how each service sees Ben. OfType drops the nulls, so the length tells how many
        // of the three know him at the moment.
        RelationshipStatus[] Seen() =>
            bed[0]
                .Do(() =>
                    new[]
                    {
                        ZenkChatService.Instance!.GetFriendChat(ben)?.Friend,
                        ZenkClanService.Instance!.GetClanMembersArray().FirstOrDefault(member => member.Friend.Id == ben)?.Friend,
                        ZenkLobbyService.Instance!.CurrentLobby.GetLobbyAnyInvite(ben),
                    }
                        .OfType<ZenkFriend>()
                        .Select(person => person.Relationship)
                        .ToArray()
                );
    }

    [Fact]
    public void A_flood_of_messages_brings_one_warning_that_Enter_closes()
    {
        using var bed = new MenuBed("Anna");
        // Refused messages are logged as errors, and this test provokes them on purpose.
        bed[0].ForgivesErrors = true;
        bed.Click(0, "Sidebar/Messages");
        bed.Click(0, "ChatController/Tabs/Everybody");
        bed.Until(() => bed[0].Do(() => ZenkGlobalChatService.Instance!.IsSubscribed));
        // The first answer comes after the last message, because Enter would also close an earlier warning.
        bed.Residents.Bench.Line.Delay = TimeSpan.FromSeconds(10);
        Write(bed, 0, "Everybody/Talk/Write/Field", "Hurry!");
        // With the one before the loop, ten messages are sent. The nine rounds run for 9 × 0.1 =
        // 0.9 seconds, well within the delay of ten.
        for (var i = 0; i < 9; i++)
        {
            bed[0].Input.Type("Hurry!");
            bed.Run(0.05);
            bed[0].Input.Tap(Key.Enter);
            bed.Run(0.05);
        }
        bed.Until(() => bed[0].Do(() => Dialogs.AreOpen));
        // The remaining answers have to come in before the dialogs are counted, since each refusal
        // could open another one.
        bed.Until(() => bed.Residents.Bench.Line.Pending == 0);
        bed.Run(0.5);
        // At least two refusals are needed, or a single dialog would prove nothing about merging
        // them.
        Assert.True(bed[0].Errors.Count > 1, "Only one message was refused.");
        Assert.Single(bed[0].Do(() => Scenes.FindAll<Dialog>()));
        bed[0].Input.Tap(Key.Enter);
        bed.Until(() => bed[0].Do(() => !Dialogs.AreOpen));
    }

    [Fact]
    public void Nobody_styles_the_screens_of_others()
    {
        // The tag stands in Ben's name and in the texts he sends, so it reaches Anna by each route
        // that Look examines.
        const string markup = "<size=300>";
        using var bed = new MenuBed("Anna", markup + "Ben");
        var (anna, ben) = (bed.Residents.IdOf(0), bed.Residents.IdOf(1));

        bed.Residents.Await(1, () => ZenkFriendsService.Instance!.SendFriendRequest(anna));
        Look("a request");
        bed.Click(0, "Sidebar/Friends");
        bed.Click(0, "Tabs/Requests");
        Look("the list of requests");
        bed.Click(0, "Row0/First");
        bed.Until(() => bed[1].Do(() => ZenkFriendsService.Instance!.GetFriends().Length) == 1);
        bed.Click(0, "Tabs/Friends");
        Look("the list of friends");

        bed.Residents.Await(1, () => ZenkChatService.Instance!.SendFriendMsg(anna, markup + "Hi"));
        Look("a message");
        bed.Click(0, "Sidebar/Messages");
        Look("the conversations");
        bed.Click(0, "Chats/List/Content/Row0");
        Look("a conversation");

        // Ben acts through the services because only Anna's screen is examined.
        bed.Residents.Await(1, () => ZenkLobbyService.Instance!.CreateLobby("FriendLobby", ZenkLobby.LobbyType.Private, 5, 0));
        bed.Residents.Await(1, () => ZenkLobbyService.Instance!.InviteMemberToLobby(anna));
        Look("an invitation");
        var party = bed[0].Do(() => ZenkLobbyService.Instance!.LobbyInvitesIncoming[0].LobbyId);
        bed.Residents.Await(0, () => ZenkLobbyService.Instance!.JoinLobby(party));
        bed.Residents.Await(1, () => ZenkLobbyService.Instance!.SendLobbyChatMsg(markup + "Ready?"));
        Look("the party");
        bed.Residents.Await(0, () => ProfileManager.Instance.ShowPlayerProfileAsync(ben));
        Look("a profile");

        // Watches Anna's labels for 15 × 0.1 = 1.5 seconds. A label fails if it interprets markup
        // and still contains the full tag; a label without markup may show it as text. The search
        // uses "size=300" without brackets, so labels whose brackets were replaced are counted
        // too.
        void Look(string what)
        {
            var seen = 0;
            // New rows appear over several frames.
            for (var i = 0; i < 15; i++)
            {
                bed.Run(0.1);
                var labels = bed[0].Do(() => Scenes.FindAll<Label>().Where(label => label.Text.Contains("size=300")).ToArray());
                seen += labels.Length;
                Assert.DoesNotContain(labels, label => label.Markup && label.Text.Contains(markup));
            }
            // Without this, a screen that doesn't show the text at all would pass.
            Assert.True(seen > 0, $"{what} is not seen");
        }
    }

    [Fact]
    public void During_a_match_a_player_opens_a_profile_and_writes_a_message()
    {
        using var bed = new MenuBed("Anna", "Ben");
        for (var i = 0; i < 2; i++)
            bed.Play(i, "DeathMatch");
        bed.Until(() => bed.IsInMatch(0) && bed.IsInMatch(1), 120);
        bed[0]
            .Do(() =>
            {
                // Single also checks that Ben is the only other player in the room.
                var ben = PhotonNetwork.playerList.Single(player => !player.IsLocal);
                Assert.True(PlayerActions.GetAction(PlayerActionId.OpenProfile)!.IsAvailable(ben));
                PlayerActions.Run(PlayerActionId.OpenProfile, ben);
            });
        AwaitText(bed, 0, "Add friend");
        bed.Run(0.5);
        bed[0].Do(() => PlayerActions.Run(PlayerActionId.SendMessage, PhotonNetwork.playerList.Single(player => !player.IsLocal)));
        // The messages page may not exist yet during a match; the pattern then counts as not open.
        bed.Until(() => bed[0].Do(() => ChatController.Instance is { IsOpened: true }));
        bed.Run(0.5);
        Write(bed, 0, "Talk/Write/Field", "Well played");
        // Ben is in the match as well, so his unread message is counted by the pause screen.
        bed.Until(() => bed[1].Do(() => PauseHud.Instance!.UnreadMessagesCount) == 1);

        // Escape leads back from page to page.
        for (var presses = 0; bed[0].Do(() => ChatController.Instance!.IsOpened); presses++)
        {
            // Three presses are allowed. If the messages are still open when presses is 3, the
            // test fails instead of looping on. The run after each press lets the page close
            // before the next look.
            Assert.True(presses < 3, "Escape does not close the messages");
            bed[0].Input.Tap(Key.Escape);
            bed.Run(0.7);
        }

        bed[0].Do(() => PlayerActions.Run(PlayerActionId.AddFriend, PhotonNetwork.playerList.Single(player => !player.IsLocal)));
        AwaitText(bed, 0, "Your friend request has been sent.");
    }

    [Fact]
    public void A_player_joins_the_match_of_a_friend()
    {
        var players = new CalledPlayers();
        // The second client gets no menu; it later plays the person whom Anna befriends.
        // CalledPlayers tells the test when the backend wants that person in a match.
        var bench = new Bench(2) { SetUpBackend = options => options with { HasPracticeTraders = true, PracticePlayers = players } };
        foreach (var client in bench.Clients)
            client.Do(Recipes.Open);
        using var bed = new MenuBed(new Residents(bench, "Anna"), players: 1);
        bed.Click(0, "Sidebar/Friends");
        bed.Click(0, "Tabs/Find");
        Write(bed, 0, "Find/Search/Field", "Mira");
        bed.Click(0, "Row0/First");
        // Host is filled once the request to Mira has led the backend to call for her. The second
        // client can't play her before that.
        bed.Until(() => players.Host != null);
        bench[1]
            .Do(() =>
            {
                (Quality.MaxLod, EmbeddedRooms.Port) = (3, bench.RoomPort);
                // The join is not awaited, so the bed can go on stepping the clients while it
                // runs.
                _ = new CasualPracticePlayer(room: null, () => players.Host).Join(() => { });
            });

        bed.Click(0, "Tabs/Friends");
        AwaitText(bed, 0, "Join");
        // The first button of the row is clicked only once it reads "Join", which shows that
        // Anna's client knows of the match.
        bed.Click(0, "Row0/First");
        bed.Until(() => bed.IsInMatch(0), 120);
        Assert.Contains("Mira", bed[0].Do(() => PhotonNetwork.playerList.Select(player => player.NickName).ToArray()));
    }

    /// <summary>
    /// Keeps the person whom the backend calls into a match, and does nothing on its other calls.
    /// </summary>
    private sealed class CalledPlayers : IPracticePlayers
    {
        public PracticeAccount? Host { get; private set; }

        public void PlayersWanted(string profile, string[] conditions, int count) { }

        public bool IsPractice(string playerId) => false;

        public void PersonWanted(string room, PracticeAccount person) { }

        /// <summary>
        /// The first call wins: later ones leave Host as it is, so the test and the practice player
        /// work with the same account.
        /// </summary>
        public void MatchWanted(PracticeAccount person) => Host ??= person;
    }

    [Fact]
    public void Players_read_at_once_which_letters_a_new_name_can_have()
    {
        using var bed = new MenuBed("Anna");
        bed.Click(0, "Sidebar/Profile");
        bed.Click(0, "Person/EditName");
        const string hint = "Names can only have Latin, Greek and Cyrillic letters.";
        // The text is added behind the present name, which makes "Anna ★". The hint must appear,
        // and the Enter inside Write must not save it.
        Write(bed, 0, "NewName/Card/Content/Field", " ★");
        AwaitText(bed, 0, hint);
        Assert.Equal("Anna", Name());

        bed[0].Input.Click(bed[0].Do(() => Scenes.FindFirst<PlayerNameChangeController>()!.GetComponentInChildren<TextField>()!));
        bed.Run(0.1);
        // Removes only the star. The field keeps "Anna " with its space, so the letters typed next
        // make "Anna Юдіна".
        bed[0].Input.Tap(Key.Backspace);
        bed.Run(0.1);
        Assert.DoesNotContain(hint, bed[0].Do(() => Scenes.FindAll<Label>().Select(label => label.Text).ToArray()));
        bed[0].Input.Type("Юдіна");
        bed.Run(0.1);
        bed[0].Input.Tap(Key.Enter);
        bed.Until(() => Name() == "Anna Юдіна");

        string Name() => bed[0].Do(() => ZenkPlayerService.Instance!.Player!.Name);
    }

    /// <summary>
    /// Clicks the field, types behind any text it holds and presses Enter. The short runs let the
    /// client handle each step before the next.
    /// </summary>
    private static void Write(MenuBed bed, int i, string field, string text)
    {
        // The slash makes the ending match whole names only. A short ending such as
        // "Talk/Write/Field" also fits "Everybody/Talk/Write/Field"; if several fields match, the
        // last one found is used, and none makes Last throw.
        var target = bed[i].Do(() => Scenes.FindAll<TextField>().Last(found => PathOf(found).EndsWith("/" + field)));
        bed[i].Input.Click(target);
        bed.Run(0.1);
        bed[i].Input.Type(text);
        bed.Run(0.1);
        bed[i].Input.Tap(Key.Enter);
        bed.Run(0.1);
    }

    /// <summary>
    /// The text may be part of a longer label, so a sender's name or a prefix doesn't matter.
    /// </summary>
    private static void AwaitText(MenuBed bed, int i, string text) =>
        bed.Until(() => bed[i].Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains(text))));

    /// <summary>
    /// Climbs from the component to the root and puts each name in front. The slash at the start
    /// lets a comparison with "/" + field match even if the path has no more names than the field.
    /// </summary>
    private static string PathOf(Component part)
    {
        var path = part.Name;
        for (var at = part.Transform.Parent; at != null; at = at.Parent)
            path = $"{at.Name}/{path}";
        return "/" + path;
    }
}
