using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class PlayTests
{
    [Fact]
    public void From_the_menu_into_a_match_and_back_again_and_again()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var remains = new List<string>();
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < 2; i++)
                menu.Play(i, "DeathMatch");
            menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
            menu[0].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));
            for (var i = 0; i < 2; i++)
                menu[i].Do(() => GameManager.Instance.Leave(gameFinished: true));
            for (var i = 0; i < 2; i++)
                menu.UntilInMenu(i);
            menu.Run(1);
            remains.Add(menu.Remains(0));
        }
        Assert.Equal(remains[1], remains[^1]);
    }

    [Fact]
    public void A_ranked_match_is_accepted_left_rejoined_and_given_up()
    {
        using var menu = new MenuBed("Ada", "Ben");
        for (var i = 0; i < 2; i++)
        {
            menu.SetLevel(i, 6);
            menu.Play(i, "Ranked", region: 1);
        }
        for (var i = 0; i < 2; i++)
            menu.Click(i, "Card/Accept");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);

        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: false));
        menu.UntilInMenu(0);
        menu.Click(0, "ComeBack/Return");
        menu.Until(() => menu.IsInMatch(0), 120);
        menu[0].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));

        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: false));
        menu.UntilInMenu(0);
        menu.Click(0, "ComeBack/GiveUp");
        menu.Until(() => menu[0].Do(() => RankedProfileManager.Instance.IsNowBeforeLimit), 20);
        menu.Until(() => menu[0].Find<SoloPlayButton>() != null);
        menu[0].Do(() => Assert.False(RankedMatchmakingController.Instance.CanRejoin()));
    }

    [Fact]
    public void A_search_that_is_called_off_leaves_the_button_as_it_was()
    {
        using var menu = new MenuBed("Ada");
        menu.Play(0, "Defuse");
        menu.Until(() => menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching));
        menu.Click(0, "Area/Start");
        menu.Until(() => !menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching), 30);
        menu[0].Do(() => Assert.Empty(Scenes.FindAll<Dialog>()));
    }
}
