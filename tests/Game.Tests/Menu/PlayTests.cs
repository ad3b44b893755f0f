using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Workshop;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class PlayTests
{
    [Fact]
    public void Two_players_press_play_and_meet_in_a_match()
    {
        using var menu = new MenuBed("Ada", "Ben");
        for (var i = 0; i < 2; i++)
            menu.Play(i, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu[0].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));
    }
}
