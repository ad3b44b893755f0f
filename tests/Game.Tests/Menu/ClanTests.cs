/*
 * Drives the clan pages of the menu with one simulated client per named player, and checks that
 * changes made by one player reach the others. Some tests click through the whole interface;
 * others prepare the clan through ZenkClanService with Residents.Await and use the interface for
 * the part under test. Requests take time, so most steps wait with Until for a state on the client
 * concerned before the next step relies on it. Found, Write, Click and Confirm are the shared
 * steps for this.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Clan.Information;
using Korvanth.Vashmere.Main.Clan.Members;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;
using MatchType = Korvanth.Zenk.Protobuf.MatchType;
using OnlineStatus = Korvanth.Zenk.Player.OnlineStatus;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class ClanTests
{
    /// <summary>
    /// Reads a static instance, so it must be evaluated inside the Do or Await of the client that
    /// is meant.
    /// </summary>
    private static ZenkClanService Clans => ZenkClanService.Instance!;

    /// <summary>
    /// The form for editing a clan uses this button too, as the first test shows after
    /// "Title/Edit".
    /// </summary>
    internal static Button CreateButton =>
        Scenes.FindFirst<ClanCreateController>()!.Transform.Find("Card/Foot/Ok")!.GetComponent<Button>()!;

    /// <summary>
    /// Types into the text field whose parent object has the given name, and ends with Enter.
    /// Existing text is kept and the new text goes behind it: writing "Y" into a tag field with
    /// "FOX" gives "FOXY". Clear the field first where that is not wanted.
    /// </summary>
    internal static void Write(MenuBed menu, int i, string field, string text)
    {
        TextField? Field() => menu[i].Do(() => Scenes.FindAll<TextField>().FirstOrDefault(found => found.Transform.Parent?.Name == field));
        menu.Until(() => Field() != null);
        // The field may exist before its page has come to rest, so the click waits a little
        // longer.
        menu.Run(0.4);
        menu[i].Input.Click(Field()!);
        menu.Run(0.1);
        menu[i].Input.Type(text);
        menu[i].Input.Tap(Key.Enter);
        menu.Run(0.1);
    }

    /// <summary>Confirms the visible dialog.</summary>
    private static void Confirm(MenuBed menu, int i)
    {
        menu.Until(() => menu[i].Do(() => Scenes.FindAll<Dialog>().Length > 0));
        // Presses the last button of the dialog, which confirms a question and also closes a plain
        // message. The pause after it lets a following dialog appear, so callers can check for one
        // directly.
        menu[i].Do(() => Scenes.FindFirst<Dialog>()!.GetComponentsInChildren<Button>()[^1].Click());
        menu.Run(0.5);
    }

    /// <summary>
    /// Looks for a part of a label's text at this moment and does not wait. Wrap it in Until where
    /// the text depends on a request.
    /// </summary>
    private static bool IsSeen(Client client, string text) =>
        client.Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains(text)));

    /// <summary>Clicks once the last request has ended.</summary>
    private static void Click(MenuBed menu, int i, string path)
    {
        // An open dialog would block the page below. For the same reason this can't press a button
        // of a dialog; Confirm does that.
        menu.Until(() => menu[i].Do(() => Scenes.FindAll<Dialog>().Length == 0));
        menu.Click(i, path);
    }

    /// <summary>
    /// Creates a clan through the form. The button becomes usable once name and tag are accepted,
    /// and the method returns when both the service and the page show the new clan, so callers can
    /// go on at once.
    /// </summary>
    private static void Found(MenuBed menu, int i, string name, string tag)
    {
        menu.Click(i, "Sidebar/Clan");
        menu.Click(i, "Buttons/Found");
        Write(menu, i, "Name", name);
        Write(menu, i, "Tag", tag);
        menu.Until(() => menu[i].Do(() => CreateButton.Interactable));
        menu.Click(i, "Foot/Ok");
        menu.Until(() => menu[i].Do(() => Clans.IsInClan() && Scenes.FindFirst<ClanTabController>() != null));
    }

    [Fact]
    public void A_clan_is_created_joined_led_and_left()
    {
        using var menu = new MenuBed("Ada", "Ben");
        Found(menu, 0, "Foxes", "FOX");
        Assert.Equal(200, menu[0].Do(() => InventoryManager.Instance.GetGold()));

        // Ben sends a join request, and Ada accepts it.
        Click(menu, 1, "Sidebar/Clan");
        Click(menu, 1, "Buttons/Find");
        Click(menu, 1, "Row0/Join");
        // Ben's request has reached Ada when her clan button counts one notification.
        menu.Until(() => menu[0].Do(() => ClanController.Instance!.NotificationCount == 1));
        Click(menu, 1, "Tabs/Requests");
        Click(menu, 1, "Filters/Sent");
        menu.Until(() => IsSeen(menu[1], "Foxes"));
        Click(menu, 0, "Tabs/Requests");
        menu.Until(() => IsSeen(menu[0], "Ben"));
        // In a received request, "First" accepts and "Second" declines.
        Click(menu, 0, "Row0/First");
        menu.Until(() => menu[1].Do(() => Scenes.FindFirst<ClanTabController>() != null));
        // Ben is an ordinary member now, and members don't get the tab with the requests.
        Assert.False(menu[1].Do(() => Scenes.FindFirst<ClanTabBar>()!.RequestsButton.IsVisible));

        // Ada makes Ben a co-leader, and then the leader.
        Click(menu, 0, "Tabs/Information");
        menu.Run(0.5);
        Click(menu, 0, "List/Content/Row1");
        Click(menu, 0, "Roles/CoLeader/Give");
        Confirm(menu, 0);
        // Checked on Ben's client, because the change must travel through the backend and not just
        // show on Ada's page.
        menu.Until(() => menu[1].Do(() => Clans.GetMyClanMember().RoleId == ClanRoles.CoLeader));
        Click(menu, 0, "Details/Leader");
        Confirm(menu, 0);
        menu.Until(() => menu[1].Do(() => Clans.GetMyClanMember().RoleId == ClanRoles.Leader));
        // Handing over the lead makes the former leader a co-leader.
        menu.Until(() => menu[0].Do(() => Clans.GetMyClanMember().RoleId == ClanRoles.CoLeader));

        // Ben changes the settings of the clan.
        Click(menu, 1, "Tabs/Information");
        Click(menu, 1, "Title/Edit");
        Write(menu, 1, "Tag", "Y");
        menu.Until(() => menu[1].Do(() => CreateButton.Interactable));
        Click(menu, 1, "Foot/Ok");
        // "Y" was added to the existing tag, and the name must survive an edit that didn't touch
        // it.
        menu.Until(() => menu[0].Do(() => Clans.GetClan() is { Tag: "FOXY", Name: "Foxes" }));
        Click(menu, 1, "Tabs/Settings");
        // Two steps of the slider raise the limit to 20 members.
        menu[1].Do(() => SceneObject.Find("Places")!.GetComponentInChildren<Slider>()!.Value = 2);
        Click(menu, 1, "Places/Buy");
        menu.Until(() => menu[0].Do(() => Clans.GetClan().MaxMembersCount == 20));
        // The places are paid by the player who buys them, here Ben, and not by the founder.
        menu.Until(() => menu[1].Do(() => InventoryManager.Instance.GetGold() == 150));
        Write(menu, 1, "Card", "We hunt at night");
        menu.Until(() => menu[0].Do(() => Clans.GetClan().Description == "We hunt at night"));
        // This also matters further down: an open clan lets Ada join again without anybody
        // accepting her.
        Click(menu, 1, "Types/Open/Card");
        menu.Until(() => menu[0].Do(() => Clans.GetClan().ClanType == ZenkClanType.Opened));
        Click(menu, 0, "Tabs/Log");
        menu.Until(() => IsSeen(menu[0], "new description"));

        // Ben can't leave, because he is the leader. Ada can.
        Click(menu, 1, "Card/Leave");
        Confirm(menu, 1);
        // Confirm has answered the question and waited, so the refusal is already visible. The
        // next Confirm closes it.
        Assert.True(IsSeen(menu[1], "Make somebody else the leader first"));
        Confirm(menu, 1);
        Click(menu, 0, "Tabs/Settings");
        Click(menu, 0, "Card/Leave");
        Confirm(menu, 0);
        menu.Until(() => menu[0].Do(() => Scenes.FindFirst<NoneClanTabController>() != null));
        menu.Until(() => menu[1].Do(() => Clans.GetClan().MembersCount == 1));

        // Ada opens the clan's profile and joins again.
        Click(menu, 0, "Buttons/Find");
        // Tries both ways to the profile, the clan's name and the "Clan profile" button. The
        // profile is closed after the first way only, because the steps after the loop use the
        // open one.
        foreach (var way in (string[])["Foxes", "Clan profile"])
        {
            menu.Until(() => menu[0].Do(() => Scenes.FindAll<Dialog>().Length == 0));
            menu.ClickText(0, way);
            menu.Until(() => menu[0].Do(() => ClanProfileController.Instance is { IsOpened: true }));
            if (way == "Foxes")
                Click(menu, 0, "ClanProfileController/Back");
        }
        Click(menu, 0, "Stats/Tabs/Season");
        Click(menu, 0, "ClanProfileController/More");
        menu.Click(0, "Menu/Item");
        // No approval is needed, since Ben has opened the clan above.
        menu.Until(() => menu[0].Do(() => Clans.IsInClan()));

        // Ben kicks Ada.
        Click(menu, 1, "Tabs/Members");
        Click(menu, 1, "List/Content/Row1");
        Click(menu, 1, "Details/Kick");
        Confirm(menu, 1);
        // Ada has to be told about the removal, and by then her client must no longer count her as
        // a member.
        menu.Until(() => IsSeen(menu[0], "You were removed from your clan."));
        Assert.False(menu[0].Do(() => Clans.IsInClan()));
    }

    [Fact]
    public void A_declined_invitation_is_shown_and_can_be_sent_again()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // The clan is made through the service, as its creation is not the subject here.
        menu.Residents.Await(0, () => Clans.CreateClanAsync("FOX", "Foxes", ZenkClanType.Closed));
        var ben = menu.Residents.IdOf(1);
        for (var i = 0; i < 2; i++)
        {
            menu.Click(i, "Sidebar/Clan");
            Click(menu, i, "Tabs/Requests");
        }
        Invite();
        Click(menu, 0, "Filters/Sent");
        // A "Cancel" button shows that the invitation is still waiting for an answer.
        menu.Until(() => IsSeen(menu[0], "Cancel"));
        Click(menu, 1, "Row0/Second");
        menu.Until(() => IsSeen(menu[0], "Declined"));
        // On a declined invitation "First" removes the entry. The notification must go as well
        // before the second invitation is sent.
        Click(menu, 0, "Row0/First");
        menu.Until(() => menu[0].Do(() => ClanController.Instance!.NotificationCount == 0));

        Invite();
        Click(menu, 1, "Row0/First");
        menu.Until(() => menu[0].Do(() => Clans.IsInMyClan(ben)));

        // Waits until Ben's client counts exactly one invitation. The second call therefore also
        // proves that the declined one no longer counts.
        void Invite()
        {
            menu.Residents.Await(0, () => Clans.InviteToClanAsync(ben));
            menu.Until(() => menu[1].Do(() => Clans.GetPlayerInviteRequestsCount() == 1));
        }
    }

    [Fact]
    public void The_menu_of_a_member_stays_open_while_they_come_and_go()
    {
        using var menu = new MenuBed("Ada", "Ben");
        menu.Residents.Await(0, () => Clans.CreateClanAsync("FOX", "Foxes", ZenkClanType.Opened));
        var clan = menu[0].Do(() => Clans.GetClan().Id);
        menu.Residents.Await(1, () => Clans.RequestToJoinClanAsync(clan));
        menu.Until(() => menu[0].Do(() => Clans.GetClanMembersArray().Length == 2));
        var ben = menu.Residents.IdOf(1);
        menu.Click(0, "Sidebar/Clan");
        menu.Click(0, "Rows/Content/Row1");
        menu.Run(0.5);
        // Ben goes away and comes back, so his status changes twice while Ada has his menu open.
        foreach (var status in (OnlineStatus[])[OnlineStatus.StateAway, OnlineStatus.StateOnline])
        {
            menu.Residents.Await(
                1,
                () =>
                    status == OnlineStatus.StateAway
                        ? ZenkPlayerService.Instance!.SetAwayStatus()
                        : ZenkPlayerService.Instance!.SetOnlineStatus()
            );
            // The check is of value only after Ada's client has received the new status. The short
            // pause then gives her page time to rebuild its rows.
            menu.Until(() => menu[0].Do(() => Clans.GetClanMember(ben).Friend.OnlineStatus == status));
            menu.Run(0.3);
            Assert.True(menu[0].Do(() => Scenes.FindAll<FriendActionPopupMenu>().Any(actions => actions.IsVisible)));
        }
        // Players who have left the clan can't open the clan's context menu.
        menu.Residents.Await(1, () => Clans.LeaveClanAsync());
        // Leaving is the change that must close the menu, unlike a change of status.
        menu.Until(() => menu[0].Do(() => !Scenes.FindAll<FriendActionPopupMenu>().Any(actions => actions.IsVisible)));
    }

    [Fact]
    public void Two_clans_play_a_battle_and_find_it_in_their_history()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // Each player founds a clan of their own, opens a party and starts the search, so the two
        // clans can be matched against each other.
        for (var i = 0; i < 2; i++)
        {
            var (tag, name) = i == 0 ? ("FOX", "Foxes") : ("WLF", "Wolves");
            menu.SetLevel(i, 6);
            menu.Residents.Await(i, () => Clans.CreateClanAsync(tag, name, ZenkClanType.ByRequest));
            menu.Click(i, "Sidebar/Clan");
            menu.Click(i, "Party/Create");
            menu.Click(i, "Start/Area/Start");
            // Two players are enough in this region.
            menu.Click(i, "Rows/Row", 1);
        }
        // A loop of its own, because there is nothing to accept before both clans are searching.
        for (var i = 0; i < 2; i++)
            menu.Click(i, "Card/Accept");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        // Longer frames get through the rounds in fewer steps. The usual frame time is restored
        // before the menu is clicked again.
        menu.Residents.Bench.FrameTime = 0.1;
        // A shorter battle would change no statistics.
        for (var round = 0; round < 3; round++)
        {
            menu.Until(() => menu.StateOf(1) == MatchStates.RoundPlaying, 200);
            // Ben's player dies in each of the three rounds, so the Wolves lose them all.
            menu[1].Do(() => GameController.Instance.PlayerController!.Life.SendDie());
            // Without this wait the next turn of the loop could find the same round still running
            // and count it twice.
            menu.Until(() => menu.StateOf(1) != MatchStates.RoundPlaying);
        }
        // Ben is alone in his team, so his vote to surrender needs nobody else. It ends the battle
        // early with a win for Ada.
        menu.Until(() => menu[1].Do(() => VotingManager.Instance.CanStartVoting), 120);
        menu[1].Do(() => VotingManager.Instance.StartVoting(VoteType.GiveUp, ""));
        menu.Until(() => Enumerable.Range(0, 2).All(i => menu[i].Find<ClanTabController>() != null), 200);
        menu.Residents.Bench.FrameTime = 1 / 60.0;

        for (var i = 0; i < 2; i++)
        {
            // The menu opens with the party, which covers the statistics.
            menu.Click(i, "Tools/Leave");
            Confirm(menu, i);
            Click(menu, i, "Stats/Tabs/Matches");
            // Each history must name the opposing clan.
            menu.Until(() => IsSeen(menu[i], i == 0 ? "Wolves" : "Foxes"));
            Click(menu, i, "Stats/Tabs/Season");
            // After one battle the winner's season stands at 100% and the loser's at 0%.
            menu.Until(() => IsSeen(menu[i], i == 0 ? "100%" : "0%"));
        }
    }

    [Fact]
    public void Clan_members_chat_and_leave_the_party_with_the_clan()
    {
        using var menu = new MenuBed("Ada", "Ben");
        Found(menu, 0, "Foxes", "FOX");

        // Ada invites Ben on the page of all players, and Ben accepts.
        menu.Click(0, "Sidebar/Friends");
        menu.Click(0, "Tabs/Find");
        Search(0, "Ben");
        menu.Click(0, "Content/Row0");
        menu.Until(() => IsSeen(menu[0], "Invite to clan"));
        menu.ClickText(0, "Invite to clan");
        menu.Click(1, "Sidebar/Clan");
        Click(menu, 1, "Tabs/Requests");
        Click(menu, 1, "Row0/First");
        menu.Until(() => menu[1].Do(() => Clans.IsInClan()));

        for (var i = 0; i < 2; i++)
        {
            Click(menu, i, "Sidebar/Messages");
            Click(menu, i, "ChatController/Tabs/Clan");
        }
        menu.Run(0.5);
        // Both have the clan's chat open, so Ada must see the message without any further click.
        Write(menu, 1, "Write", "Good evening");
        menu.Until(() => IsSeen(menu[0], "Good evening"));

        // Ben leaves the clan before he has read the next message.
        Click(menu, 1, "Sidebar/Clan");
        Write(menu, 0, "Write", "Good night");
        // Ben has left the chat page, so the new message stays unread and is counted.
        menu.Until(() => CountMessages(1) == 1);

        // The last member ends the clan, and its party with it.
        for (var i = 1; i >= 0; i--)
        {
            Click(menu, i, "Sidebar/Clan");
            if (i == 0)
            {
                // Ada opens the party just before she leaves, so the check after the loop can see
                // it end with the clan.
                menu.Click(0, "Party/Create");
                menu.Until(() => menu[0].Do(() => ZenkLobbyService.Instance!.IsInLobby()));
            }
            Click(menu, i, "ClanController/Tabs/Information");
            Click(menu, i, "Tabs/Settings");
            Click(menu, i, "Card/Leave");
            Confirm(menu, i);
            menu.Until(() => menu[i].Do(() => Scenes.FindFirst<NoneClanTabController>() != null));
        }
        menu.Until(() => menu[0].Do(() => !ZenkLobbyService.Instance!.IsInLobby()));
        Click(menu, 1, "Buttons/Find");
        // The list needs time to load, or the clan would be missing from it for the wrong reason.
        menu.Run(1);
        Assert.False(IsSeen(menu[1], "Foxes"));
        // Ben never read "Good night", but its notification must vanish with the clan.
        Assert.Equal(0, CountMessages(1));

        int CountMessages(int i) => menu[i].Do(() => ChatController.Instance!.NotificationCount);
        // Like Write, but the text field is found through its SearchField and not through the name
        // of a parent.
        void Search(int i, string text)
        {
            menu.Run(0.5);
            menu[i].Input.Click(menu[i].Do(() => Scenes.FindFirst<SearchField>()!.GetComponentInChildren<TextField>()!));
            menu.Run(0.1);
            menu[i].Input.Type(text);
            menu[i].Input.Tap(Key.Enter);
        }
    }

    [Fact]
    public void Creating_a_clan_needs_enough_gold()
    {
        using var menu = new MenuBed("Ada");
        // Founding costs gold and leaving does not bring it back, so three clans use up what Ada
        // has.
        foreach (var tag in (string[])["ONE", "TWO", "SIX"])
        {
            menu.Residents.Await(0, () => Clans.CreateClanAsync(tag, tag, ZenkClanType.Closed));
            menu.Residents.Await(0, () => Clans.LeaveClanAsync());
        }
        menu.Click(0, "Sidebar/Clan");
        menu.Click(0, "Buttons/Found");
        Assert.True(IsSeen(menu[0], "You don't have enough gold."));
        // These characters belong to none of the scripts that the message allows.
        Write(menu, 0, "Name", "\u72FC\u72FC");
        Assert.True(IsSeen(menu[0], "Names can only have Latin, Greek and Cyrillic letters."));
        // Write adds to the existing text, so the refused name must be removed first.
        menu[0].Do(() => Scenes.FindFirst<ClanCreateController>()!.GetComponentInChildren<TextField>()!.Text = "");
        Write(menu, 0, "Name", "Foxes");
        Write(menu, 0, "Tag", "FOX");
        // Missing gold does not disable the button. Pressing it leads to the page for buying gold
        // instead of founding the clan.
        menu.Until(() => menu[0].Do(() => CreateButton.Interactable));
        menu.Click(0, "Foot/Ok");
        menu.Until(() => menu[0].Do(() => GoldCurrencyController.Instance!.IsOpened));
        Assert.False(menu[0].Do(() => Clans.IsInClan()));
    }

    [Fact]
    public void Members_can_only_do_what_their_role_allows()
    {
        using var menu = new MenuBed("Ada", "Ben", "Cleo", "Dan");
        menu.Residents.Await(0, () => Clans.CreateClanAsync("FOX", "Foxes", ZenkClanType.Opened));
        // Dan never joins. He is the stranger whom Ben may or may not invite.
        var dan = menu.Residents.IdOf(3);
        var clan = menu[0].Do(() => Clans.GetClan().Id);
        for (var i = 1; i < 3; i++)
        {
            menu.Residents.Await(i, () => Clans.RequestToJoinClanAsync(clan));
            menu.Until(() => menu[i].Do(() => Clans.IsInClan()));
        }
        // Ben's client must know all three members before his page opens, because Rights later
        // picks Cleo from the list.
        menu.Until(() => menu[1].Do(() => Clans.GetClanMembersArray().Length == 3));
        menu.Click(1, "Sidebar/Clan");

        // Lists what Ben is allowed to do. "elder", "co-leader", "kick" and "leader" are actions on Cleo.
        Assert.Equal("", Rights());
        Promote(ClanRoles.Elder);
        Assert.Equal("battle invite requests", Rights());
        Promote(ClanRoles.CoLeader);
        // A co-leader can make Cleo an elder or kick her, but can't appoint another co-leader or
        // hand over the lead.
        Assert.Equal("battle invite requests edit elder kick settings places", Rights());
        menu.Residents.Await(0, () => Clans.AssignLeaderRoleAsync(menu.Residents.IdOf(1), ClanRoles.Member));
        menu.Until(() => menu[1].Do(() => Clans.GetMyClanMember().RoleId == ClanRoles.Leader));
        menu.Run(0.5);
        Assert.Equal("battle invite requests edit elder co-leader kick leader settings places", Rights());

        // Ada gives the role through the service. The wait covers Ben's client, and the pause
        // covers the page he has open, which must adapt without being opened again.
        void Promote(int role)
        {
            var ben = menu.Residents.IdOf(1);
            menu.Residents.Await(0, () => Clans.AssignRoleAsync(ben, role));
            menu.Until(() => menu[1].Do(() => Clans.GetMyClanMember().RoleId == role));
            menu.Run(0.5);
        }

        // Visits the pages in a fixed order and joins the names of the allowed actions with
        // spaces, so the expected strings depend on the order of these checks. It has to begin on
        // the clan's main page, where the battle button is, and returns there at the end for the
        // next call.
        string Rights()
        {
            // Ben's page was open while his role changed.
            var rights = new List<(string Name, bool IsAllowed)> { ("battle", Allows<ClanLobbyController>("Party/Create")) };
            var stranger = menu.Residents.Await(1, () => ZenkFriendsService.Instance!.GetFriendAsync(dan));
            rights.Add(("invite", menu[1].Do(() => FriendActions.GetAction(FriendActionKind.InviteToClan)!.IsAvailable(stranger))));

            Click(menu, 1, "Tabs/Information");
            menu.Run(0.3);
            // The label has more text before the name, while ClickText gets the whole text, so
            // that text is read first.
            menu.ClickText(1, menu[1].Do(() => Scenes.FindAll<Label>().First(label => label.Text.EndsWith(" Cleo")).Text));
            menu.Run(0.3);
            rights.Add(("requests", menu[1].Do(() => Scenes.FindFirst<ClanTabBar>()!.RequestsButton.IsVisible)));
            rights.Add(
                ("edit", menu[1].Do(() => Scenes.FindFirst<ClanProfileView>()!.Transform.Find("Title/Edit")!.SceneObject.ActiveSelf))
            );
            foreach (
                var (name, path) in (ReadOnlySpan<(string, string)>)
                    [("elder", "Roles/Elder/Give"), ("co-leader", "Roles/CoLeader/Give"), ("kick", "Kick"), ("leader", "Leader")]
            )
                rights.Add((name, Allows<ClanMemberDetailsView>(path)));

            Click(menu, 1, "Tabs/Settings");
            menu.Run(0.3);
            rights.Add(("settings", Allows<ClanSettingsTabController>("Card/Types/Open/Card")));
            // The description must follow the same right as the clan's type, so it has no entry of
            // its own in the list.
            Assert.Equal(rights[^1].IsAllowed, Allows<ClanSettingsTabController>("Card/Description"));
            rights.Add(("places", Allows<ClanSettingsTabController>("Card/Places/Line/Slider")));
            Click(menu, 1, "ClanController/Tabs/Clan");
            menu.Run(0.3);
            return string.Join(' ', rights.Where(right => right.IsAllowed).Select(right => right.Name));
        }

        // A path that doesn't exist throws instead of counting as forbidden, so a renamed control
        // can't pass for a missing right.
        bool Allows<T>(string control)
            where T : Component => menu[1].Do(() => Scenes.FindFirst<T>()!.Transform.Find(control)!.GetComponent<Control>()!.Interactable);
    }

    [Fact]
    public void A_clans_statistics_are_shown()
    {
        using var menu = new MenuBed("Ada");
        menu.Residents.Await(0, () => Clans.CreateClanAsync("FOX", "Foxes", ZenkClanType.Opened));
        var (clan, ada) = (menu[0].Do(() => Clans.GetClan().Id), menu.Residents.IdOf(0));
        // Statistics and battles are written straight into the backend, before the clan page is
        // opened for the first time.
        menu.Residents.Backend.Do(backend =>
        {
            backend.ClanStats.Store(
                clan,
                new Dictionary<string, int>
                {
                    [ClanStatKeys.Xp] = 2_500_000,
                    [ClanStatKeys.PlayedMatches] = 9,
                    [ClanStatKeys.WonMatches] = 7,
                    [ClanStatKeys.CalibrationMatches] = 10,
                    [ClanStatKeys.Rank] = 3,
                },
                new Dictionary<string, IReadOnlyDictionary<string, int>>
                {
                    [ada] = new Dictionary<string, int> { [ClanStatKeys.MemberXp] = 1234 },
                }
            );
            backend.Matches.Add(Battle(clan, ada, hasWon: true, change: 25));
            return backend.Matches.Add(Battle(clan, ada, hasWon: false, change: -18));
        });
        menu.Click(0, "Sidebar/Clan");
        // The stored rank 3 is shown by this name.
        menu.Until(() => IsSeen(menu[0], "Silver I"));
        // Of the 2,500,000 points in total, 500,000 count towards the current level.
        Assert.True(IsSeen(menu[0], "500,000 / 1,000,000"));
        // The defeat was added last and is the battle that the first page shows.
        menu.Until(() => IsSeen(menu[0], "MMR: -18"));
        menu.Click(0, "Stats/Tabs/Season");
        // Ada's own share of the points, stored under her id.
        menu.Until(() => IsSeen(menu[0], "1234"));
        // 7 wins in 9 matches are 77.8%, which is shown without its fraction and not rounded up.
        Assert.True(IsSeen(menu[0], "77%") && IsSeen(menu[0], "Season 1"));
        menu.Run(0.5);
        menu.Click(0, "Stats/Tabs/Matches");
        menu.Until(() => IsSeen(menu[0], "MMR: +25") && IsSeen(menu[0], "MMR: -18") && IsSeen(menu[0], "Wolves"));
        menu.Run(0.5);
    }

    /// <summary>
    /// Builds a finished battle in which the given clan is team 2, so its score is ScoreCt. With
    /// hasWon false and change -18, WinTeam is 1, the score is 10 to 6 for the Wolves, and they
    /// gain 18. The match id contains the change, so battles stored together need different values.
    /// </summary>
    private static FinishedMatch Battle(string clan, string member, bool hasWon, int change)
    {
        return new FinishedMatch
        {
            MatchId = $"battle{change}",
            MatchType = MatchType.ClanBattle,
            FinishDate = 1_735_700_000_000,
            Properties =
            {
                new Property
                {
                    Name = "LevelName",
                    Type = PropertyType.String,
                    StringValue = "Saltgate",
                },
                Number("WinTeam", hasWon ? 2 : 1),
                Number("ScoreTr", hasWon ? 6 : 10),
                Number("ScoreCt", hasWon ? 10 : 6),
            },
            Clans = { Side(clan, "Foxes", "FOX", 2, change, member), Side("other", "Wolves", "WLF", 1, -change) },
        };

        // The Wolves are built without players, which leaves their list empty. Inside the lambda,
        // id is a player's id and hides the clan's id of the outer parameter.
        static MatchClan Side(string id, string name, string tag, int team, int change, params string[] players) =>
            new()
            {
                ClanId = id,
                ClanName = name,
                ClanTag = tag,
                Properties = { Number("Team", team), Number("Rank", 3), Number("DeltaMmr", change) },
                Players = { players.Select(id => new MatchPlayer { PlayerId = id }) },
            };

        // Sets the type together with the value, as a property names the kind of value it carries.
        static Property Number(string name, int value) =>
            new()
            {
                Name = name,
                Type = PropertyType.Int,
                IntValue = value,
            };
    }
}
