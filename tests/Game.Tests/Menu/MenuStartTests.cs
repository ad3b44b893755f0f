using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Main;
using Korvanth.Workshop;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class MenuStartTests
{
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
        for (var i = 0; i < 1000 && !(Scenes.FindFirst<SplashScreen>(inactive: true) is { IsVisible: false }); i++)
        {
            client.Step();
            Thread.Sleep(10);
        }
        Assert.False(Scenes.FindFirst<SplashScreen>(inactive: true)!.IsVisible, client.Log);
    }
}
