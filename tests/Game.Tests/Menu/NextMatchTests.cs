/*
 * Checks that practice bots find the player's rooms, both when a match leads on to the next one
 * and when a search has moved on before the bot starts. Client 0 is the person, driven through a
 * MenuBed, and client 1 is the bot, driven directly on the bench. The room server reports to
 * Caller which rooms want bots, and the tests start the bot from the names noted there.
 */
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Workshop;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class NextMatchTests
{
    [Fact]
    public void Bots_come_along_to_the_next_match()
    {
        var host = new Caller();
        var bench = CreateBench(host);
        using var menu = new MenuBed(new Residents(bench, "Ada"), players: 1);
        menu.Play(0, "CaptureTheFlag");
        menu.Until(() => host.Room != null);
        // Kept for the whole test, since a different room name is the sign of the next match.
        var first = host.Room!;
        bench[1]
            .Do(() =>
            {
                (Quality.MaxLod, EmbeddedRooms.Port) = (3, bench.RoomPort);
                _ = new CasualPracticePlayer(first, () => null).Join(() => { });
            });
        menu.Until(() => menu.IsInMatch(0), 120);
        menu[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Ct));
        menu.Until(() => Enumerable.Range(0, 2).All(i => IsIn(i, Playing)), 120);

        // Setting this property on the room sends the match to its results at once, so the test
        // need not play it to the end.
        var end = new Hashtable();
        end.SetRouteToGameStateId(Winners);
        menu[0].Do(() => PhotonNetwork.room!.SetCustomProperties(end));

        menu.Until(() => Enumerable.Range(0, 2).All(IsInNext), 180);
        // Bots wait a minute for people who have no team.
        menu.Until(() => IsIn(0, WaitingForPlayers), 60);
        menu[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Ct));
        // If the player chose a team too early, they would never spawn.
        menu.Until(
            () => bench[1].Do(() => GameController.HasInstance && GameController.Instance.PlayerController is { IsDead: false }),
            20
        );
        // The server recognises the players who followed, so it keeps no places free for them.
        menu.Until(() => menu[0].Do(() => PhotonNetwork.room!.ExpectedUsers.Length == 0), 20);

        bool IsIn(int i, byte state) => bench[i].Do(() => GameController.HasInstance && GameController.Instance.CurrentStateId == state);

        // Two players in a room with a new name means that the bot has followed. The check for
        // inRoom comes first, because there is no room in between.
        bool IsInNext(int i) =>
            bench[i].Do(() => PhotonNetwork.inRoom && PhotonNetwork.room!.Name != first && PhotonNetwork.playerList.Length == 2);
    }

    [Fact]
    public void A_search_ends_even_if_bots_start_too_slowly_for_its_first_rooms()
    {
        var host = new Caller();
        var bench = CreateBench(host);
        using var menu = new MenuBed(new Residents(bench, "Ada"), players: 1);
        menu.Play(0, "DeathMatch");
        // Both names are null at first and equal after the first request. They differ only when a
        // second room asks, which means that the search has left the first one.
        menu.Until(() => host.Room != host.LatestRoom, 60);
        bench[1]
            .Do(() =>
            {
                (Quality.MaxLod, EmbeddedRooms.Port) = (3, bench.RoomPort);
                // The bot is deliberately sent to the outdated room. The last argument lets it ask
                // for the newest room instead.
                _ = new CasualPracticePlayer(host.Room, () => null, () => host.LatestRoom!).Join(() => { });
            });
        menu.Until(() => menu.IsInMatch(0), 60);
    }

    /// <summary>A player and a bot. The rooms ask the host for the bot.</summary>
    private static Bench CreateBench(Caller host)
    {
        // Client 0 becomes the player and client 1 the bot. The practice host has to be in the
        // room options from the start, or nobody would hear the rooms ask.
        var bench = new Bench(2)
        {
            RoomOptions = new RoomServerOptions { PracticeHost = host, PracticeTarget = 2 },
        };
        foreach (var client in bench.Clients)
            client.Do(Recipes.Open);
        return bench;
    }

    private sealed class Caller : IPracticeHost
    {
        /// <summary>
        /// Keeps the first name that was reported, while LatestRoom follows each call. After calls
        /// for A and B, this is still A and LatestRoom is B.
        /// </summary>
        public string? Room { get; private set; }
        public string? LatestRoom { get; private set; }

        public void RoomWanted(string name, string gameVersion, int count)
        {
            LatestRoom = name;
            Room ??= name;
        }
    }
}
