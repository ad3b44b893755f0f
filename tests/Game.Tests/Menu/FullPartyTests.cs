/*
 * Plays a party of five through its menus, with clicks for the party's own steps and with what
 * each client shows or knows as the result. Friends sets up the clients and their friendships,
 * Choose and Invite bundle the clicks for acting on a person, and Everybody waits until all five
 * clients agree. The first test covers inviting, refusing, removing, searching and leaving. The
 * second takes the party through ranked matchmaking against five opponents who are driven through
 * the matchmaking API, and back to the lobby. Each step waits for the state that the next one
 * needs, because the clients learn of changes at different times.
 */
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Matchmaking;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A party of five who see nothing but their screens, and press nothing but what is on them.</summary>
public sealed class FullPartyTests
{
    /// <summary>
    /// The index is the client's number. The names are in alphabetical order, so the sorted result
    /// of Seen can be compared with this array directly.
    /// </summary>
    private static readonly string[] _names = ["Ada", "Ben", "Cleo", "Dan", "Eve"];

    /// <summary>
    /// Has to be read inside a client's Do, because which lobby service it returns depends on the
    /// client that is running.
    /// </summary>
    private static ZenkLobbyService Lobbies => ZenkLobbyService.Instance!;

    /// <summary>All are friends of all, and look at the page of their friends.</summary>
    private static MenuBed Friends(params string[] others)
    {
        // The others come after the five, from index 5 on. They get no friendships and do not open
        // the friends page.
        var menu = new MenuBed(new Residents([.. _names, .. others]), _names.Length);
        menu.Residents.Backend.Do(backend =>
        {
            // The inner loop starts after the outer index, so each pair is befriended once: 10
            // pairs for five people.
            for (var one = 0; one < _names.Length; one++)
            for (var two = one + 1; two < _names.Length; two++)
                Befriend(backend, menu.Residents.IdOf(one), menu.Residents.IdOf(two));
            return true;
        });
        for (var i = 0; i < _names.Length; i++)
        {
            // The friendships were made at the backend, so each client connects again before it
            // looks at its friends.
            menu.Residents.Await(i, () => Korvanth.Zenk.ZenkPlayerApi.Instance.ReconnectAsync());
            menu.Click(i, "Sidebar/Friends");
        }
        return menu;
    }

    private static void Befriend(Korvanth.Zenk.Server.Backend backend, string one, string two)
    {
        // The request has to exist before it can be accepted, and each call runs under the
        // identity of the person who makes it.
        backend.ActAs(one, () => backend.Friends.SendFriendRequest(two, default));
        backend.ActAs(two, () => backend.Friends.AcceptFriendRequest(one, default));
    }

    /// <summary>
    /// Clicks a person's name and then the entry with the action's text. The name can stand in
    /// several places at once, such as "Eve" in "Rows" and in "Members", so the label must also lie
    /// below the object called place. Throws if there is no such label.
    /// </summary>
    private static void Choose(MenuBed menu, int i, string place, string name, string action)
    {
        menu.Run(0.4);
        menu[i].Input.Click(menu[i].Do(() => Scenes.FindAll<Label>().First(label => label.Text == name && IsIn(label, place))));
        menu.Run(0.4);
        menu.ClickText(i, action);
    }

    /// <summary>
    /// Climbs from the part itself to the root, so a part that bears the name counts as well.
    /// </summary>
    private static bool IsIn(Component part, string place)
    {
        for (Transform? at = part.Transform; at != null; at = at.Parent)
            if (at.Name == place)
                return true;
        return false;
    }

    /// <summary>
    /// Returns when the invitation has arrived. It waits for exactly one, so the guest must have no
    /// other invitation open, or the wait means nothing or never ends.
    /// </summary>
    private static void Invite(MenuBed menu, int leader, int guest)
    {
        Choose(menu, leader, "Rows", _names[guest], "Invite to party");
        menu.Until(() => menu[guest].Do(() => Lobbies.LobbyInvitesIncoming.Count == 1));
    }

    /// <summary>
    /// Empty slots have no member and are left out. Sorting makes the result independent of the
    /// order of the slots.
    /// </summary>
    private static string[] Seen(Client client) =>
        client.Do(() =>
            Scenes.FindAll<LobbyMemberView>().Where(slot => slot.Member != null).Select(slot => slot.Member!.Name).Order().ToArray()
        );

    private static string Chat(Client client) => client.Do(() => Scenes.FindFirst<LobbyChat>()!.GetComponentInChildren<Label>()!.Text);

    /// <summary>
    /// Leaves out the opponents of the ranked test, who are clients 5 to 9.
    /// </summary>
    private static IEnumerable<Client> Five(MenuBed menu) => menu.Residents.Bench.Clients.Take(5);

    private static void Everybody(MenuBed menu, Func<Client, bool> sees, double seconds = 30) =>
        menu.Until(() => Five(menu).All(sees), seconds);

    private static bool IsSearching(Client client) => client.Do(() => Scenes.FindFirst<LobbyPlayButton>()!.IsSearching);

    private static bool IsAsked(Client client) => client.Do(() => Scenes.FindAll<Dialog>().Length > 0);

    [Fact]
    public void Five_friends_gather_and_search_and_nobody_is_left_behind()
    {
        using var menu = Friends();
        menu.Click(0, "Party/Create");
        // Being in the lobby is not enough: its data has to be there too before anybody is
        // invited.
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        for (var guest = 1; guest < 5; guest++)
        {
            Invite(menu, 0, guest);
            // Dan, guest 3, leaves his invitation open, so that he can refuse it below.
            if (guest != 3)
                menu.Click(guest, "News/Toast");
        }

        // Dan has no time, and is asked again.
        menu.Click(3, "Sidebar/Messages");
        menu.Click(3, "Chats/List/Content/Row0");
        menu.Click(3, "Invite/Refuse");
        // The refused invitation must be gone before Dan is invited again, or Invite would take it
        // for the new one.
        menu.Until(() => Chat(menu[0]).Contains("Dan") && menu[3].Do(() => Lobbies.LobbyInvitesIncoming.Count == 0));
        menu.Until(() => Seen(menu[0]).Length == 4);
        Invite(menu, 0, 3);
        menu.Click(3, "Invite/Join");
        Everybody(menu, client => Seen(client).SequenceEqual(_names));

        // The leader sends Eve away, who comes back when she is invited.
        Choose(menu, 0, "Members", "Eve", "Remove from party");
        // Eve gets a dialog about her removal, which has to be answered before she can go on.
        menu.Until(() => IsAsked(menu[4]) && Seen(menu[0]).Length == 4);
        menu.Click(4, "Buttons/Positive");
        Invite(menu, 0, 4);
        menu.Click(4, "News/Toast");
        Everybody(menu, client => Seen(client).SequenceEqual(_names));

        // A search that the leader calls off, and one that ends because somebody leaves.
        menu.Click(0, "Start/Area/Start");
        menu.Click(0, "Rows/Row");
        Everybody(menu, IsSearching);
        // The button that starts a search also calls it off.
        menu.Click(0, "Start/Area/Start");
        // The lobby must be joinable again on all clients, not just have stopped searching, before
        // the next search starts.
        Everybody(menu, client => !IsSearching(client) && client.Do(() => Lobbies.CurrentLobby.Joinable));
        menu.Click(0, "Start/Area/Start");
        Everybody(menu, IsSearching);
        menu.Click(4, "Tools/Leave");
        menu.Until(() => IsAsked(menu[4]));
        menu.Click(4, "Buttons/Positive");
        // Eve's leaving ends the search for the remaining four, clients 0 to 3, without a click
        // from the leader.
        menu.Until(() => Enumerable.Range(0, 4).All(i => !IsSearching(menu[i]) && Seen(menu[i]).Length == 4));

        // The leader leaves, and Ben goes on with the others.
        menu.Click(0, "Tools/Leave");
        menu.Until(() => IsAsked(menu[0]));
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => Enumerable.Range(1, 3).All(i => Seen(menu[i]).SequenceEqual(["Ben", "Cleo", "Dan"])));
        // Ben can invite somebody only once the ownership has passed to him and the lobby accepts
        // members again.
        menu.Until(() => menu[1].Do(() => Lobbies.IsLobbyOwner() && Lobbies.CurrentLobby.Joinable));
        Invite(menu, 1, 0);
        menu.Click(0, "News/Toast");
        menu.Until(() => Seen(menu[0]).Length == 4);
    }

    [Fact]
    public void A_party_of_five_plays_a_ranked_match_and_returns_together()
    {
        using var menu = Friends("One", "Two", "Three", "Four", "Five");
        for (var i = 0; i < 10; i++)
            menu.SetLevel(i, 6);
        menu.Click(0, "Party/Create");
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        for (var guest = 1; guest < 5; guest++)
        {
            Invite(menu, 0, guest);
            menu.Click(guest, "News/Toast");
        }
        Everybody(menu, client => Seen(client).SequenceEqual(_names));
        menu.Click(0, "Area/Mode");
        menu.Click(0, "List/Ranked");
        menu.Click(0, "Bar/Select");
        // The mode is chosen by the leader but has to reach the play options of all five before
        // the search.
        Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.GetPlayOptions().GameMode == "RankedDefuse"));

        // The leader calls the first search off.
        menu.Click(0, "Start/Area/Start");
        menu.Click(0, "Rows/Row");
        Everybody(menu, IsSearching);
        menu.Run(1);
        menu.Click(0, "Start/Area/Start");
        Everybody(menu, client => !IsSearching(client) && client.Do(() => Lobbies.CurrentLobby.Joinable));

        // In the second, Eve does not accept in time.
        menu.Click(0, "Start/Area/Start");
        // Clients 5 to 9 fill the other side. Their searches go on after a failed match, so they
        // are not started again for the next one.
        var opponents = Enumerable.Range(5, 5).Select(i => Oppose(menu, i)).ToArray();
        for (var i = 0; i < 4; i++)
            menu.Click(i, "Card/Accept");
        // Eve's missing answer has to run out first, so this wait is longer. The chat must name
        // her on all clients.
        Everybody(menu, client => !IsSearching(client) && Chat(client).Contains("Eve"), 60);
        Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.Joinable));

        menu.Click(0, "Start/Area/Start");
        for (var i = 0; i < 5; i++)
            menu.Click(i, "Card/Accept");
        menu.Until(() => Enumerable.Range(0, 5).All(menu.IsInMatch), 240);
        // The opponents take part in the matchmaking but do not enter the match, so the room holds
        // just the party, and all of it in one team.
        menu[0].Do(() => Assert.Equal(5, PhotonNetwork.playerList.Length));
        menu[0].Do(() => Assert.Single(PhotonNetwork.playerList.Select(player => player.GetTeam()).Distinct()));

        foreach (var client in Five(menu))
            client.Do(() => GameManager.Instance.Leave(gameFinished: true));
        Everybody(menu, client => Seen(client).Length == 5, 60);
        Everybody(menu, client => client.Do(() => Lobbies.CurrentLobby.Joinable));
    }

    /// <summary>Somebody alone who searches a match and accepts every one that is found.</summary>
    private static Task Oppose(MenuBed menu, int i) =>
        menu[i]
            .Do(() =>
                ZenkMatchmakingApi.Instance.MakeAsync(
                    "local_ranked_defuse",
                    [.. Korvanth.Vashmere.Level.LevelCatalog.GetLevels("RankedDefuse").Select(level => level.Name)],
                    "",
                    1,
                    report =>
                    {
                        // Reports in this state also come when somebody confirms. Answering just
                        // the one without new confirmations avoids accepting again for each of
                        // them.
                        if (report.State == ZenkMatchmakingState.Confirmation && report.NewConfirmedPlayers.Count == 0)
                            _ = ZenkMatchmakingApi.Instance.ConfirmAsync(default);
                    },
                    default
                )
            );
}
