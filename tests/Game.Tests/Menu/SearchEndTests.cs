/*
 * Plays through searches that are cancelled, refused or abandoned, with real clients against one
 * backend and room server. Most tests start from Party, which brings two players into one lobby,
 * then disturb the search and call UntilAllAreIdle to see that no client is still searching or
 * connected. Failures of the backend are produced through the bench's line, which can refuse or
 * delay calls. Steps inside Do or Await run in the client with that index, so the same static
 * property gives each player their own service.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Whatever happens during a search, the player can search again, and nobody waits for a player who has gone.</summary>
public sealed class SearchEndTests
{
    /// <summary>
    /// Resolves to the service of the client in which it is evaluated. Read it only inside Do or
    /// Await, as the tests do.
    /// </summary>
    private static ZenkLobbyService Lobbies => ZenkLobbyService.Instance!;

    /// <summary>A party of two that has chosen a mode and a region. The first player leads it.</summary>
    private static MenuBed Party(string mode)
    {
        var menu = new MenuBed("Ada", "Ben");
        for (var i = 0; i < 2; i++)
        {
            // Level 6 is enough for ranked modes, which some of the tests search in.
            menu.SetLevel(i, 6);
            menu.Click(i, "Sidebar/Friends");
        }
        menu.Click(0, "Party/Create");
        // The lobby exists before its data is complete. Waiting for more than three entries keeps
        // the invitation from overtaking the setup.
        menu.Until(() => menu[0].Do(() => Lobbies.IsInLobby() && Lobbies.CurrentLobby.Data.Count > 3));
        // Read in advance, because the call below runs in the first client, where the second
        // player's id is not at hand.
        var ben = menu.Residents.IdOf(1);
        menu.Residents.Await(0, () => Lobbies.InviteMemberToLobby(ben));
        menu.Until(() => menu[1].Do(() => Lobbies.LobbyInvitesIncoming.Count == 1));
        menu.Residents.Await(1, () => Lobbies.JoinLobby(Lobbies.LobbyInvitesIncoming[0].LobbyId));
        menu.Residents.Await(0, () => Lobbies.SetPlayOptionsAndRegion(new PlayOptions { GameMode = mode }, Regions.GetRegions()[0]));
        // The choice reaches the other member with a delay. A search that started earlier could
        // find a member who does not know the region.
        menu.Until(() => menu[1].Do(() => Lobbies.CurrentLobby.GetSearchingRegion() != null));
        // The region is also saved in the leader's own client. Nothing waits for this routine, so
        // the half second below gives it time to run.
        menu[0].Do(() => AsyncDialogs.RunRoutine(Regions.SaveRegion(Regions.GetRegions()[0])));
        menu.Run(0.5);
        return menu;
    }

    /// <summary>
    /// All four signs must agree: no search, no connection to a room server, no button that shows a
    /// search, and no lobby closed to new members. A missing button or lobby counts as idle, since
    /// the patterns only reject one that exists and is busy.
    /// </summary>
    private static bool IsIdle(Client client) =>
        client.Do(() =>
            !MatchSearch.IsRunning
            && !PhotonNetwork.connected
            && Scenes.FindFirst<LobbyPlayButton>() is not { IsSearching: true }
            && Lobbies.PresentLobby is not { Joinable: false }
        );

    private static void UntilAllAreIdle(MenuBed menu)
    {
        menu.Until(() => menu.Residents.Bench.Clients.All(IsIdle), 30);
        // A room that is found late would bring them back.
        menu.Run(8);
        // Checked a second time, because a client can be idle for a moment and then be pulled into
        // a room. The client's log becomes the message if it fails.
        Assert.All(menu.Residents.Bench.Clients, client => Assert.True(IsIdle(client), client.Log));
    }

    [Theory]
    [InlineData("Defuse")]
    [InlineData("RankedDefuse")]
    public void A_search_ends_when_its_leader_leaves_the_party(string mode)
    {
        using var menu = Party(mode);
        menu.Click(0, "Start/Area/Start");
        // Lets the search get under way, so that the leader leaves in the middle of it.
        menu.Run(1.5);
        menu.Click(0, "Tools/Leave");
        menu.Click(0, "Buttons/Positive");
        UntilAllAreIdle(menu);
        // The remaining member must inherit the lobby, and it must be open again, or no new search
        // could start from it.
        menu.Until(() => menu[1].Do(() => Lobbies.IsLobbyOwner() && Lobbies.CurrentLobby.Joinable));
    }

    [Fact]
    public void A_party_that_cannot_be_called_into_its_match_searches_again()
    {
        using var menu = Party("DeathMatch");
        var line = menu.Residents.Bench.Line;
        menu[0].Expect("RpcException");
        // Only the call that announces the room to the party fails. Null lets every other call
        // through, so the leader still finds a room.
        line.Refuse = method => method == "setLobbyPhotonGame" ? 500 : null;
        menu.Click(0, "Start/Area/Start");
        // Before the search has begun, all clients are idle too. Without this wait, the check
        // below could pass too early.
        menu.Until(() => line.Calls.Contains("setLobbyPhotonGame"));
        UntilAllAreIdle(menu);
        line.Refuse = _ => null;
        menu.Click(0, "Start/Area/Start");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
    }

    [Fact]
    public void After_the_last_match_of_a_series_members_know_whether_their_leader_searches_and_follow_in_the_end()
    {
        using var menu = Party("DeathMatch");
        // Changes the ending in both clients before any match starts, so that the series is over
        // after the first match.
        var endings = menu.Residents.Bench.Clients.Select(client => client.Do(EndSeriesEarly)).ToArray();
        var line = menu.Residents.Bench.Line;
        menu.Click(0, "Start/Area/Start");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        var first = menu[0].Do(() => PhotonNetwork.room!.Name);
        menu.Click(0, "Guards/Join");
        menu.Click(1, "Raiders/Join");
        menu.Until(() => menu.StateOf(0) == MatchStates.Playing, 120);
        // Sends the room straight to its winners through a room property, instead of playing the
        // match to its end.
        var end = new Hashtable();
        end.SetRouteToGameStateId(MatchStates.Winners);
        menu[0].Do(() => PhotonNetwork.room!.SetCustomProperties(end));

        menu[0].Expect("RpcException");
        line.Refuse = method => method == "setLobbyPhotonGame" ? 500 : null;
        // The member first reads that the leader is being waited for. Once the leader's call has
        // failed and the leader has left the room, the text must change to say that there is no
        // match yet.
        menu.Until(() => Reads(1, "WaitForTheNextGame/WaitLobbyOwner"), 120);
        menu.Until(() => Reads(0, "GameExitMessages/NoNextMatch"), 30);
        menu.Until(() => Reads(1, "WaitForTheNextGame/NoMatchYet"), 20);
        Assert.False(menu[0].Do(() => PhotonNetwork.inRoom));

        line.Refuse = _ => null;
        menu.Click(0, "Page/Leave");
        menu.Click(0, "Buttons/Positive");
        menu.Click(0, "Start/Area/Start");
        // Being in a match is not enough, as the old one would count too. The room's name must
        // differ from the first, and the member must then see two players, which proves that both
        // are in the same room.
        menu.Until(() => Enumerable.Range(0, 2).All(i => menu.IsInMatch(i) && menu[i].Do(() => PhotonNetwork.room?.Name != first)), 120);
        menu[1].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));
        // Holds the changed assets until here. If they were collected, a client could load them
        // again with their usual length of series.
        GC.KeepAlive(endings);

        // If the view is not there, the text is null and the comparison fails, so the callers
        // simply keep waiting.
        bool Reads(int i, string term) =>
            menu[i].Do(() => Scenes.FindFirst<WaitForNextGameView>()?.GetComponentInChildren<Label>()!.Text == Texts.Get(term));

        static MatchEnding EndSeriesEarly()
        {
            var ending = Assets.Load<MatchEnding>("GameModes/Ending")!;
            ContentMember.Find(typeof(MatchEnding), "_maxSessionId")!.Set(ending, 1);
            return ending;
        }
    }

    [Fact]
    public void A_member_stops_searching_when_the_leader_cancels_at_once()
    {
        using var menu = Party("RankedDefuse");
        // The delay makes closing and reopening the lobby reach the member late, when an answer to
        // the first may still be on its way. The second pass shows that the first left nothing
        // behind that disturbs a new search.
        menu.Residents.Bench.Line.Delay = TimeSpan.FromMilliseconds(100);
        for (var times = 0; times < 2; times++)
        {
            menu.Residents.Await(0, () => Lobbies.SetLobbyJoinableAsync(false));
            menu.Residents.Await(0, () => Lobbies.SetLobbyJoinableAsync(true));
            UntilAllAreIdle(menu);
        }
    }

    [Theory]
    [InlineData("DeathMatch")]
    [InlineData("Ranked")]
    public void A_search_ends_with_the_menu_without_a_message(string mode)
    {
        using var menu = new MenuBed("Ada");
        menu.SetLevel(0, 6);
        menu.Play(0, mode);
        menu.Until(() => menu[0].Do(() => MatchSearch.IsRunning));
        menu.Run(1);
        // Loading the menu's scene again destroys the menu during the search. The search must end
        // quietly, so no dialog may be open afterwards.
        menu[0].Do(() => Scenes.Load("Main", additive: false));
        UntilAllAreIdle(menu);
        menu[0].Do(() => Assert.Empty(Scenes.FindAll<Dialog>()));
    }

    /// <param name="state">The state that the room claims to be in.</param>
    [Theory]
    [InlineData(MatchStates.None, "MerryYard")]
    [InlineData(MatchStates.Playing, "MerryYard")]
    [InlineData(MatchStates.None, "Atlantis")]
    public void PLAY_leads_into_a_match_even_if_a_stranger_has_opened_a_room_and_does_nothing(byte state, string level)
    {
        using var menu = new MenuBed(new Residents("Ada", "Stranger"), players: 1);
        // The stranger has no match in which objects could be created.
        menu[1].ForgivesErrors = true;
        menu[1]
            .Do(() =>
            {
                EmbeddedRooms.Port = menu.Residents.Bench.RoomPort;
                // The room is created for MerryYard, but its properties announce whatever level
                // and state the case gives. Atlantis stands for a level that does not fit the
                // room.
                var room = new CreateOptions(GameModeLoader.LoadGameMode("DeathMatch"))
                {
                    Levels = [LevelCatalog.GetLevel("MerryYard")],
                    SandboxFilter = SandboxFilter.True,
                    CustomProperties = new() { [MatchKeys.State] = state, [MatchKeys.LevelName] = level },
                };
                AsyncDialogs.Forget(MatchmakingManager.Instance.Create("testfra01", room, null, default));
            });
        // The room must exist before the player searches, or there would be nothing to run into.
        menu.Until(() => menu[1].Do(() => PhotonNetwork.inRoom));
        menu.Play(0, "DeathMatch");
        // For Atlantis, the player has to end up as master of a room, which the stranger is in
        // their own. In the other cases any running match will do.
        if (level == "Atlantis")
            menu.Until(() => menu[0].Do(() => PhotonNetwork.inRoom && PhotonNetwork.isMasterClient), 30);
        else
            menu.Until(() => menu.IsInMatch(0), 60);
    }
}
