using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class MenuStartTests
{
    /// <summary>As a player does it: no question, and then one tab after the other. An error line fails the test.</summary>
    [Fact]
    public void The_game_starts_its_servers_signs_in_and_opens_every_tab()
    {
        var folder = Directory.CreateTempSubdirectory("vashmere-home").FullName;
        using var client = new Client();
        var backend = new BackendOptions(folder) { Port = 0, Clock = client.App.Clock };
        using var home = new HomeServer(backend, new RoomServerOptions { AllowGuests = true }, 0);
        Recipes.Open();
        HomeServer.Current = home;
        Scenes.Load("Main", additive: false);
        Await(client, () => Scenes.FindFirst<SplashScreen>(inactive: true) is { IsVisible: false });

        var bar = (Sidebar)TabBar.RootTab!;
        foreach (var button in bar.GetComponentsInChildren<SidebarButton>())
        {
            button.ButtonControl.Click();
            Await(client, () => ((Component)button.TabController!).SceneObject.Active);
            client.Step(30);
        }
    }

    private static void Await(Client client, Func<bool> isTrue)
    {
        for (var i = 0; i < 1000 && !isTrue(); i++)
        {
            client.Step();
            Thread.Sleep(10);
        }
        Assert.True(isTrue(), client.Log);
    }
}
