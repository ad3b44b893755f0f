/*
 * Starts the game's own servers in the test process and checks who joins and which port they take.
 * The practice host is made first because the server options need it, and it gets the servers
 * through a callback once they run. A client then creates a match through the normal matchmaking.
 */
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Practice;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Start;

public sealed class GameServersTests
{
    [Fact]
    public void On_a_server_for_friends_bots_join_the_match_of_a_single_player()
    {
        using var practice = new PracticeHost();
        // Port 0 lets the system pick a free port, so the real one is read from the servers
        // afterwards.
        var options = GameServers.GetOptions(TemporaryFolder.Create(), practice) with { Port = 0, AnalyticsPort = null, Log = null };
        using var servers = GameServers.TryStart(options, new RoomServerOptions { PracticeHost = practice, PracticeTarget = 3 }, 0)!;
        practice.Servers = () => servers;

        using var client = new Client();
        Recipes.Open();
        // Must be set before the match is created, as the client finds the rooms through it.
        EmbeddedRooms.Port = servers.RoomsPort;
        var player = servers.Backend.CallPerson()!;
        PhotonNetwork.Client.Ticket = () => player.Ticket;
        var match = new CreateOptions(GameModeLoader.LoadGameMode(ModeNames.DeathMatch))
        {
            UserId = player.Id,
            PlayerName = player.Name,
            GameType = GameType.Public,
        };
        _ = MatchmakingManager.Instance.Create(Regions.Test, match, null, default);
        // Three is the PracticeTarget above: one person and two bots.
        Patience.Until(() => PhotonNetwork.playerList.Length == 3, () => client.Step(), () => client.Log);
    }

    [Fact]
    public void A_game_leaves_its_port_to_a_server_for_others_on_the_same_computer()
    {
        // The listener holds its port until the test ends, so the servers are asked for one that
        // is taken.
        using var other = new TcpListener(IPAddress.Any, 0);
        other.Start();
        var port = ((IPEndPoint)other.LocalEndpoint).Port;
        using var practice = new PracticeHost();
        var options = GameServers.GetOptions(TemporaryFolder.Create(), practice) with { Port = port, AnalyticsPort = null, Log = null };
        using var servers = GameServers.TryStart(options, new RoomServerOptions(), 0)!;
        Assert.NotEqual(port, servers.Backend.Port);
    }
}
