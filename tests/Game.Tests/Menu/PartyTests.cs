/*
 * Drives several game clients through one MenuBed to check how parties form, chat, search, play,
 * survive outages and break up. Tests act in two ways, by clicks on menu paths and by service
 * calls through Residents.Await, and then poll with Until because a change reaches each client at
 * its own time. Party and FormParty build the starting state, Seen and Chat read what a client
 * shows, and Everybody waits until all clients agree. Client i plays names[i], and Lobbies belongs
 * to the client whose callback is running, so it is read inside Do or Await.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class PartyTests
{
    /// <summary>Creates a party of all players, with its page open. The first player is its owner.</summary>
    private static MenuBed Party(params string[] names)
    {
        var menu = new MenuBed(names);
        // The friends page is opened on each client first, because it holds both the create button
        // and the member slots that Seen reads.
        for (var i = 0; i < names.Length; i++)
            menu.Click(i, "Sidebar/Friends");
        menu.Click(0, "Party/Create");
        // The click returns before the lobby exists. Being in it is not enough either: the wait
        // also asks for at least four data entries, so guests are invited only after the lobby's
        // data has come in.
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        // Starts at 1 because client 0 owns the party. Guests join one after another, each Invite
        // waiting for the party to see the newcomer before the next begins.
        for (var i = 1; i < names.Length; i++)
            Invite(menu, i);
        return menu;
    }

    /// <summary>
    /// Evaluated anew at each use. Inside menu[1].Do it gives Ben's service, inside menu[0].Do
    /// Ada's, so a value kept from one client must not stand for another.
    /// </summary>
    private static ZenkLobbyService Lobbies => ZenkLobbyService.Instance!;

    /// <summary>
    /// Client 0 sends the invitation through its service, and the guest accepts by clicks in the
    /// messages page. The guest must have no other open invitation, since the wait asks for exactly
    /// one and the click takes the first row.
    /// </summary>
    private static void Invite(MenuBed menu, int guest)
    {
        var id = menu.Residents.IdOf(guest);
        menu.Residents.Await(0, () => Lobbies.InviteMemberToLobby(id));
        menu.Until(() => menu[guest].Do(() => Lobbies.LobbyInvitesIncoming.Count == 1));
        menu.Click(guest, "Sidebar/Messages");
        menu.Click(guest, "Chats/List/Content/Row0");
        menu.Click(guest, "Talk/Invite/Join");
        // Clients outside a lobby are passed over, because guests who are still to be invited
        // would block the wait. While Ben joins a party of three, Cleo is in no lobby and passes,
        // but Ada has to see Ben as a member.
        menu.Until(() => menu.Residents.Bench.Clients.All(c => c.Do(() => !Lobbies.IsInLobby() || Lobbies.CurrentLobby.IsLobbyMember(id))));
        // Accepting took the guest to the messages, so this brings the party's page back for the
        // checks that read its slots.
        menu.Click(guest, "Sidebar/Friends");
    }

    /// <summary>
    /// Empty slots have no Member and are left out, so the length is the number of members shown,
    /// and zero where no party is on screen. Comparisons of several names sort first, so they don't
    /// depend on the order of the slots.
    /// </summary>
    private static string[] Seen(Client client) =>
        client.Do(() => Scenes.FindAll<LobbyMemberView>().Where(slot => slot.Member != null).Select(slot => slot.Member!.Name).ToArray());

    /// <summary>
    /// Reads the first label below the chat. Tests search it with Contains, since a prefix such as
    /// "You: " and other lines can surround the text they want.
    /// </summary>
    private static string Chat(Client client) => client.Do(() => Scenes.FindFirst<LobbyChat>()!.GetComponentInChildren<Label>()!.Text);

    /// <summary>
    /// The condition must hold for all clients in the same pass; one that was satisfied earlier is
    /// asked again.
    /// </summary>
    private static void Everybody(MenuBed menu, Func<Client, bool> sees) => menu.Until(() => menu.Residents.Bench.Clients.All(sees));

    /// <summary>
    /// The click puts the focus into the field, and the short run lets that take effect before the
    /// keys arrive. Enter sends the line.
    /// </summary>
    private static void Write(MenuBed menu, int i, string text)
    {
        menu[i].Input.Click(menu[i].Do(() => Scenes.FindFirst<LobbyChat>()!.GetComponentInChildren<TextField>()!));
        menu.Run(0.1);
        menu[i].Input.Type(text);
        menu[i].Input.Tap(Key.Enter);
    }

    [Fact]
    public void Friends_join_a_party_chat_and_leave_it()
    {
        using var menu = Party("Ada", "Ben", "Cleo");
        Everybody(menu, client => Seen(client).Order().SequenceEqual(["Ada", "Ben", "Cleo"]));

        Write(menu, 1, "<b>Hello</b>");
        // Angle brackets arrive as spaces, so the tags lose their effect but stay readable: "<b>"
        // becomes " b " and "</b>" becomes " /b ".
        Everybody(menu, client => Chat(client).Contains(" b Hello /b "));
        Assert.Contains("You: ", Chat(menu[1]));
        Assert.Contains("Ben: ", Chat(menu[0]));

        var cleo = menu.Residents.IdOf(2);
        menu.Residents.Await(0, () => Lobbies.KickFromLobbyAsync(cleo));
        // The removed player is told by one dialog, while the two who remain drop to two filled
        // slots. Her own page must then no longer count as an active party.
        menu.Until(() => menu[2].Do(() => Scenes.FindAll<Dialog>().Length == 1));
        menu.Until(() => Seen(menu[0]).Length == 2 && Seen(menu[1]).Length == 2);
        Assert.False(menu[2].Do(() => Scenes.FindFirst<FriendsLobbyController>()!.IsActiveLobby));

        menu.Click(0, "Tools/Leave");
        menu.Until(() => menu[0].Do(() => Scenes.FindAll<Dialog>().Length == 1));
        // The last button of the dialog confirms leaving. It is clicked directly on the component,
        // not through a menu path.
        menu[0].Do(() => Scenes.FindFirst<Dialog>()!.GetComponentsInChildren<Button>()[^1].Click());
        // Ben is the only one left, so leadership can only pass to him. Both the chat line and the
        // service must say so.
        menu.Until(() => Seen(menu[1]).Length == 1 && Chat(menu[1]).Contains("Ben now leads the party."));
        Assert.True(menu[1].Do(() => Lobbies.IsLobbyOwner()));
    }

    /// <summary>
    /// Two crossing requests make a friendship: the guest's request answers the owner's, so nobody
    /// has to accept one. The wait covers the owner's side, whose friends list the invitations use.
    /// </summary>
    private static void Befriend(MenuBed menu, int owner, int guest)
    {
        var (me, id) = (menu.Residents.IdOf(owner), menu.Residents.IdOf(guest));
        menu.Residents.Await(owner, () => ZenkFriendsService.Instance!.SendFriendRequest(id));
        menu.Residents.Await(guest, () => ZenkFriendsService.Instance!.SendFriendRequest(me));
        menu.Until(() => menu[owner].Do(() => ZenkFriendsService.Instance!.GetFriend(id) != null));
    }

    private static void InviteFromList(MenuBed menu, int owner, int guest)
    {
        // The size is taken before the invitation, as the target is one more than that on both
        // screens. An owner who is alone has size 1, so both must show two members.
        var size = menu[owner].Do(() => Lobbies.CurrentLobby.LobbyMembers.Length);
        InviteFromList(menu, owner, guest, "Invite to party");
        menu.Until(() => Seen(menu[owner]).Length == size + 1 && Seen(menu[guest]).Length == size + 1);
    }

    /// <summary>The owner chooses a friend in the list, and the friend clicks the notification.</summary>
    /// <param name="action">The entry of the friend's context menu.</param>
    private static void InviteFromList(MenuBed menu, int owner, int guest, string action)
    {
        var id = menu.Residents.IdOf(guest);
        // The row is found by the friend's id and not by its position, which depends on the other
        // friends. Item can be null for a row without a friend, hence the null check.
        menu.Run(0.5);
        menu[owner]
            .Input.Click(menu[owner].Do(() => Scenes.FindFirst<FriendsScrollView>()!.GetRows().First(row => row.Item?.Id == id).View));
        // Gives the context menu time to open before its entry is looked up by text.
        menu.Run(0.2);
        menu.ClickText(owner, action);
        // Until then, an older notification may be open.
        menu.Until(() => menu[guest].Do(() => Lobbies.LobbyInvitesIncoming.Count > 0));
        menu.Click(guest, "News/Toast");
    }

    [Fact]
    public void A_friend_is_invited_to_watch()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // Friendship comes first, because InviteFromList picks the guest from the owner's friends
        // list.
        Befriend(menu, 0, 1);
        menu.Click(0, "Sidebar/Friends");
        menu.Click(0, "Party/Create");
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        // Changes the type of the party to the one for friends, which brings places for
        // spectators. The invitation waits until MaxSpectators is above zero on the owner's
        // client.
        menu.Click(0, "Tools/Type/Button");
        menu.Click(0, "Content/Friends");
        menu.Until(() => menu[0].Do(() => Lobbies.CurrentLobby.MaxSpectators > 0));

        // This overload returns right after the click on the notification. The shorter one would
        // wait for another filled member slot, and a spectator fills none.
        InviteFromList(menu, 0, 1, "Invite as spectator");
        menu.Until(() => menu[0].Do(() => Lobbies.CurrentLobby.IsLobbySpectator(menu.Residents.IdOf(1))));
        menu.Until(() => menu[0].Do(() => Scenes.FindAll<LobbySpectatorView>().Any(slot => slot.Member?.Name == "Ben")));
        // Ben is in the lobby but takes no member slot, so both screens list Ada alone.
        Everybody(menu, client => Seen(client).SequenceEqual(["Ada"]));
    }

    [Fact]
    public void An_invitation_disappears_with_its_party()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var ben = menu.Residents.IdOf(1);
        menu.Residents.Await(0, () => LobbyActions.CreateFriendLobby());
        menu.Residents.Await(0, () => Lobbies.InviteMemberToLobby(ben));
        menu.Until(() => menu[1].Do(() => Lobbies.LobbyInvitesIncoming.Count == 1));
        // This is what a player sees who opens the game after the invitation.
        menu[1].Do(() => MainController.Instance!.ProcessLobbyInvites(new(Lobbies.LobbyInvitesIncoming)));
        Assert.NotNull(menu[1].Find<LobbyInviteDialog>());
        // The invitations are copied while they are still valid, so the test can hand them over
        // again after the party has ended.
        var letters = menu[1].Do(() => Lobbies.LobbyInvitesIncoming.ToArray());
        // Ada is the only member, so her leaving ends the party. The open dialog must then close
        // without any action by Ben.
        menu.Residents.Await(0, () => Lobbies.LeaveLobby());
        menu.Until(() => menu[1].Find<LobbyInviteDialog>() == null);
        // The party has ended while the menu was loading, or while the player answered another invitation.
        menu[1].Do(() => MainController.Instance!.ProcessLobbyInvites(new(letters)));
        Assert.Null(menu[1].Find<LobbyInviteDialog>());
    }

    [Fact]
    public void Five_friends_form_a_party_play_a_match_to_its_end_and_return_together()
    {
        // The names are in alphabetical order, so the sorted result of Seen can be compared with
        // this array as it is.
        string[] names = ["Ada", "Ben", "Cleo", "Dan", "Eve"];
        using var menu = new MenuBed(names);
        var clients = menu.Residents.Bench.Clients;
        // All friendships are made before the first invitation, since each guest is picked from
        // Ada's friends list.
        for (var guest = 1; guest < 5; guest++)
            Befriend(menu, 0, guest);
        menu.Click(0, "Sidebar/Friends");
        menu.Click(0, "Party/Create");
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        for (var guest = 1; guest < 5; guest++)
            InviteFromList(menu, 0, guest);

        // Dan has to go, and is invited again.
        menu[0].Input.Click(menu[0].Do(() => Scenes.FindAll<LobbyMemberView>().Single(slot => slot.Member?.Name == "Dan")));
        menu.Run(0.2);
        menu.ClickText(0, "Remove from party");
        // Client 3 is Dan, who closes the notice of his removal. The next wait wants four members
        // on Ada's page and none on his.
        menu.Click(3, "Buttons/Positive");
        menu.Until(() => Seen(menu[0]).Length == 4 && Seen(menu[3]).Length == 0);
        InviteFromList(menu, 0, 3);
        Everybody(menu, client => Seen(client).Order().SequenceEqual(names));

        menu.Click(0, "Start/Area/Mode");
        menu.Click(0, "DeathMatch");
        menu.Click(0, "Bar/Select");
        // The chosen mode has to reach all members before the search starts.
        Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.GetPlayOptions().GameMode == "DeathMatch"));
        menu.Click(0, "Start/Area/Start");
        // The first start asks for a region, and this picks a row from the list. Later clicks on
        // Start in this test go on without that question.
        menu.Click(0, "Rows/Row");
        Everybody(menu, IsSearching);
        // The same button cancels a running search. Joinable shows that the lobby is open again,
        // which the next start waits for.
        menu.Click(0, "Start/Area/Start");
        Everybody(menu, client => !IsSearching(client) && client.Do(() => Lobbies.CurrentLobby.Joinable));

        // With one member on another version, the start must be refused: the chat names Eve and
        // her version, nobody keeps searching, and the lobby is open again. Her real version is
        // then restored so that the match can begin.
        SetVersionOfEve("0.1");
        menu.Click(0, "Start/Area/Start");
        Everybody(menu, client => Chat(client).Contains("Eve plays version 0.1 of the game."));
        Everybody(menu, client => !IsSearching(client) && client.Do(() => Lobbies.CurrentLobby.Joinable));
        SetVersionOfEve(ApplicationManager.Version);

        menu.Click(0, "Start/Area/Start");
        // Loading five clients into a match gets its own, higher limit of 180.
        menu.Until(() => Enumerable.Range(0, 5).All(menu.IsInMatch), 180);
        menu[0].Do(() => Assert.Equal(5, PhotonNetwork.playerList.Length));
        // Clients 0, 1 and 2 join the Guards, 3 and 4 the Raiders, so both sides have players.
        for (var i = 0; i < 5; i++)
            menu.Click(i, i < 3 ? "Guards/Join" : "Raiders/Join");
        menu.Until(() => menu.StateOf(0) == MatchStates.Playing, 120);
        // The match is not played out. One client writes the route to the Winners state into the
        // properties of the room, which all clients share, and each then moves on from there.
        var end = new Hashtable();
        end.SetRouteToGameStateId(MatchStates.Winners);
        menu[0].Do(() => PhotonNetwork.room!.SetCustomProperties(end));
        // States are compared by order, so a client that is already past the statistics passes as
        // well.
        menu.Until(() => Enumerable.Range(0, 5).All(i => menu.StateOf(i) >= MatchStates.Statistics), 60);
        // Eve loses the connection to the match while she reads the results.
        menu[4].Do(() => PhotonNetwork.LeaveRoom(becomeInactive: false));
        // Only clients 0 to 3 leave by the page, because Eve is already out of the room. The check
        // afterwards still expects all five in the party.
        for (var i = 0; i < 4; i++)
        {
            menu.Click(i, "Page/Leave");
            menu.Click(i, "Buttons/Positive");
        }
        // After the match, the menu opens the page of the party.
        Everybody(menu, client => Seen(client).Order().SequenceEqual(names) && client.Do(() => Lobbies.CurrentLobby.Joinable));

        menu.Click(0, "Tools/Leave");
        menu.Click(0, "Buttons/Positive");
        // Ada has left, so she is skipped and the other four must each see four members.
        menu.Until(() => clients.Skip(1).All(client => Seen(client).Length == 4));
        // The test doesn't assume who inherits the party. Single throws unless exactly one client
        // is the owner.
        var leader = clients.Single(client => client.Do(() => Lobbies.IsLobbyOwner()));
        Assert.True(leader.Do(() => Scenes.FindFirst<LobbyPlayButton>()!.GetComponentInChildren<Button>()!.Interactable));
        // The new leader has never chosen a region.
        menu.Until(() =>
            leader.Do(() => Regions.TryGetSelectedRegion() is { } region && region == Lobbies.CurrentLobby.GetSearchingRegion())
        );

        // Reads the play button and not the service, so the client must have the party's page on
        // screen.
        bool IsSearching(Client client) => client.Do(() => Scenes.FindFirst<LobbyPlayButton>()!.IsSearching);

        // Each client holds its own copy of the lobby, so the status of Eve is replaced in all of
        // them. Each copy must list her, as First throws otherwise.
        void SetVersionOfEve(string version)
        {
            foreach (var client in clients)
                client.Do(() =>
                    Lobbies.CurrentLobby.LobbyMembers.First(member => member.Name == "Eve").PlayerStatus!.PlayInGame = new PlayInGame(
                        "vashmere",
                        version,
                        Lobbies.CurrentLobby.Id,
                        "FriendLobby",
                        null
                    )
                );
        }
    }

    /// <summary>A player creates a party and invites a friend.</summary>
    private static void FormParty(MenuBed menu, int owner, int guest)
    {
        Befriend(menu, owner, guest);
        menu.Click(owner, "Sidebar/Friends");
        menu.Click(owner, "Party/Create");
        menu.Until(() => menu[owner].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        InviteFromList(menu, owner, guest);
    }

    [Fact]
    public void Two_parties_search_cancel_accept_play_a_ranked_match_and_return_together()
    {
        using var menu = new MenuBed("Ada", "Ben", "Cleo", "Dan");
        for (var i = 0; i < 4; i++)
            menu.SetLevel(i, 6);
        // Owners 0 and 2 take guests 1 and 3, which gives the parties Ada with Ben and Cleo with
        // Dan.
        foreach (var owner in (int[])[0, 2])
        {
            FormParty(menu, owner, owner + 1);
            menu.Click(owner, "Start/Area/Mode");
            menu.Click(owner, "Ranked");
            menu.Click(owner, "Bar/Select");
            // The entry clicked is "Ranked", but the mode that reaches the guest is
            // "RankedDefuse".
            menu.Until(() => menu[owner + 1].Do(() => Lobbies.CurrentLobby.GetPlayOptions().GameMode) == "RankedDefuse");
        }
        bool IsSearching(int i) => menu[i].Do(() => Scenes.FindFirst<LobbyPlayButton>()!.IsSearching);

        // The practice region needs no ten players.
        menu.Click(0, "Start/Area/Start");
        menu.Click(0, "Rows/Row", 1);
        // The leader alone starts and cancels. Both steps must show on the member's button too,
        // and the lobby must be open again before the next start.
        menu.Until(() => IsSearching(0) && IsSearching(1));
        menu.Run(1);
        menu.Click(0, "Start/Area/Start");
        menu.Until(() => !IsSearching(0) && !IsSearching(1), 30);
        menu.Until(() => menu[1].Do(() => Lobbies.CurrentLobby.Joinable));

        // Ada chose her region in the first search, so only Cleo has to pick a row now.
        menu.Click(0, "Start/Area/Start");
        menu.Click(2, "Start/Area/Start");
        menu.Click(2, "Rows/Row", 1);
        // The match begins only after a card has been accepted on all four clients.
        for (var i = 0; i < 4; i++)
            menu.Click(i, "Card/Accept");
        menu.Until(() => Enumerable.Range(0, 4).All(menu.IsInMatch), 180);
        menu[0].Do(() => Assert.Equal(4, PhotonNetwork.playerList.Length));

        // One member still looks at the results while the leader begins the next search.
        const int last = 1;
        // Everyone leaves except Ben, client 1. Ada's page must still list two members, because he
        // stays in the party while he is in the match.
        foreach (var i in (int[])[0, 2, 3])
            menu[i].Do(() => GameManager.Instance.Leave(gameFinished: true));
        menu.Until(() => Seen(menu[0]).Length == 2, 60);
        menu.Click(0, "Start/Area/Start");
        menu.Until(() => IsSearching(0));
        menu[last].Do(() => GameManager.Instance.Leave(gameFinished: true));
        menu.Until(() => menu.Residents.Bench.Clients.All(client => Seen(client).Length == 2), 60);
        // Ben was away when the search began, so his button must pick up the running state on his
        // return.
        menu.Until(() => IsSearching(last));
        // The run leaves time for a late change: his return must not cancel the search on either
        // client.
        menu.Run(2);
        Assert.True(IsSearching(0) && IsSearching(last));
        menu.Click(0, "Start/Area/Start");
        Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.Joinable));
    }

    [Fact]
    public void A_party_survives_an_outage()
    {
        using var menu = Party("Ada", "Ben", "Cleo");
        // The mode serves as a mark. If the members came back to a new party instead of the old
        // one's settings, "ArmsRace" would be missing.
        menu.Residents.Await(0, () => Lobbies.SetPlayOptions(new PlayOptions { GameMode = "ArmsRace" }));
        // Ben is on another page during the outages, so the last check can tell whether
        // reconnecting moves him away from it.
        menu.Click(1, "Sidebar/Inventory");
        // The second round starts from a party that has already been restored once.
        for (var times = 0; times < 2; times++)
        {
            menu.Residents.Bench.Line.Cut();
            // The line is mended only after all clients have noticed the loss and show a dialog
            // with a button. Mended earlier, a client might not go through the outage at all.
            menu.Until(() => menu.Residents.Bench.Clients.All(client => client.Do(() => !Lobbies.IsInLobby())), 60);
            for (var i = 0; i < 3; i++)
                menu.Until(() => menu[i].Do(() => Scenes.FindFirst<Dialog>()?.GetComponentInChildren<Button>() != null), 60);
            menu.Residents.Bench.Line.Mend();
            // A member answers before the leader, so the party has to come back without its leader
            // being the first.
            foreach (var i in (int[])[1, 0, 2])
                menu.Click(i, "Buttons/Positive");
            // PresentLobby can be null while a client reconnects, which the pattern treats as not
            // ready. The play options are awaited too, since the next line reads them.
            Everybody(menu, client => client.Do(() => Lobbies.PresentLobby is { LobbyMembers.Length: 3 } party && party.HasPlayOptions()));
            Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.GetPlayOptions().GameMode == "ArmsRace"));
        }
        // The failure message is built in any case. It names the open tab and adds the client's
        // log.
        Assert.True(
            menu[1].Do(() => Korvanth.Vashmere.Main.Inventory.InventoryController.Instance!.IsOpened),
            menu[1].Do(() => $"{TabBar.RootTab!.CurrentTab} is open\n") + menu[1].Log
        );
    }

    [Fact]
    public void A_party_goes_on_if_its_leader_does_not_come_back_after_an_outage()
    {
        using var menu = Party("Ada", "Ben", "Cleo");
        menu.Residents.Await(0, () => Lobbies.SetPlayOptions(new PlayOptions { GameMode = "ArmsRace" }));
        menu.Residents.Bench.Line.Cut();
        for (var i = 0; i < 3; i++)
            menu.Until(() => menu[i].Do(() => Scenes.FindFirst<Dialog>()?.GetComponentInChildren<Button>() != null), 60);
        menu.Residents.Bench.Line.Mend();
        // Clients 1 and 2 return, while Ada leaves her dialog unanswered and so stays away.
        for (var i = 1; i < 3; i++)
            menu.Click(i, "Buttons/Positive");
        // The party goes on with two members. Ben must then own it, and Cleo must still see the
        // mode that Ada set.
        for (var i = 1; i < 3; i++)
            menu.Until(() => menu[i].Do(() => Lobbies.PresentLobby is { LobbyMembers.Length: 2 } party && party.HasPlayOptions()), 60);
        Assert.True(menu[1].Do(() => Lobbies.IsLobbyOwner()));
        menu.Until(() => menu[2].Do(() => Lobbies.CurrentLobby.GetPlayOptions().GameMode == "ArmsRace"));

        // Ada answers late and is taken back as the third member.
        menu.Click(0, "Buttons/Positive");
        Everybody(menu, client => client.Do(() => Lobbies.PresentLobby is { LobbyMembers.Length: 3 }));
    }

    [Fact]
    public void A_smaller_party_never_loses_its_leader()
    {
        using var menu = Party("Ada", "Ben");
        // This type has room for ten members and five spectators, and Ben's client must know it
        // before he is made a spectator.
        menu[0].Do(() => Scenes.FindFirst<FriendsLobbyController>()!.SetLobbyType(ZenkLobby.LobbyType.FriendsOnly));
        Everybody(
            menu,
            client => client.Do(() => Lobbies.CurrentLobby is { Type: ZenkLobby.LobbyType.FriendsOnly, MaxMembers: 10, MaxSpectators: 5 })
        );
        var ben = menu.Residents.IdOf(1);
        menu.Residents.Await(0, () => Lobbies.ChangeLobbyPlayerType(ben, LobbyPlayerType.Spectator));
        menu.Until(() => menu[0].Do(() => Scenes.FindAll<LobbySpectatorView>().Count(slot => slot.Member != null)) == 1);

        // Back to the public type, Ben, the spectator, is put out of the lobby, while the owner
        // keeps her slot.
        menu[0].Do(() => Scenes.FindFirst<FriendsLobbyController>()!.SetLobbyType(ZenkLobby.LobbyType.Public));
        menu.Until(() => menu[1].Do(() => !Lobbies.IsInLobby()));
        Assert.Equal(["Ada"], Seen(menu[0]));
    }

    /// <summary>
    /// The first number is the expected median, the others are the ratings. 500, 500 and 800 give
    /// 500, where the mean would be 600. With an even count the two middle values are averaged:
    /// 500, 500, 700 and 700 give (500 + 700) / 2 = 600. A single rating is its own median.
    /// </summary>
    [Theory]
    [InlineData(500, 500, 800)]
    [InlineData(600, 500, 600, 650)]
    [InlineData(600, 500, 500, 700, 700)]
    [InlineData(600, 400, 500, 600, 700, 800)]
    [InlineData(700, 700)]
    public void Ratings_are_compared_with_the_median_of_the_party(float middle, params int[] ratings) =>
        Assert.Equal(middle, FriendsLobbyController.GetReferenceMmr(ratings));

    [Fact]
    public void A_clan_battle_needs_a_full_team()
    {
        using var menu = new MenuBed("Ada");
        var page = menu[0]
            .Do(() =>
            {
                // The page is cloned by hand into the menu's Content, so the test itself has to
                // call Initialize and then Open.
                var page = EngineObject.Clone(Assets.Load<SceneObject>("Menu/Party/Clan")!, SceneObject.Find("Content")!.Transform);
                return page.GetComponent<ClanLobbyController>()!;
            });
        menu[0]
            .Do(() =>
            {
                page.Initialize();
                page.Open();
            });
        // A local function, so the button is looked up again at each use. It has to be called
        // inside Do.
        Button Create() => page.Transform.Find("Party/Create")!.GetComponent<Button>()!;
        // Without a clan the button is disabled. After the clan is created, the page is closed and
        // opened again before the click.
        Assert.False(menu[0].Do(() => Create().Interactable));

        menu.Residents.Await(0, () => ZenkClanService.Instance!.CreateClanAsync("FOX", "Foxes", ZenkClanType.ByRequest));
        menu[0]
            .Do(() =>
            {
                page.Close();
                page.Open();
                Create().Click();
            });
        menu.Until(() => menu[0].Do(() => page.IsActiveLobby && Lobbies.CurrentLobby.Data.Count > 3));
        // Closing the lobby stands for the start of a battle. With one player in a team of five
        // the page reports 5 - 1 = 4 missing, and opens the lobby again.
        menu.Residents.Await(0, () => Lobbies.SetLobbyJoinableAsync(false));
        menu.Until(() => Chat(menu[0]).Contains("Players missing: 4"));
        menu.Until(() => menu[0].Do(() => Lobbies.CurrentLobby.Joinable));
    }
}
