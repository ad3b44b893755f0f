/*
 * Starts the game as a player does and follows it to the menu or to the message that explains why
 * it stops. Open gives a client its own HomeServer and loads the Main scene, and the tests then
 * wait for IsInMenu or for a text on screen. Windows that get the same folder share one server and
 * its data, while a folder for friends holds a join file that points to a server elsewhere. Tests
 * with one bare client step it themselves through Await; the others let the bench run all clients
 * together.
 */
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;
using Korvanth.Zenk.Storage;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class MenuStartTests
{
    [Fact]
    public void The_game_starts_its_servers_signs_in_and_opens_every_tab()
    {
        var folder = TemporaryFolder.Create();
        using var client = new Client();
        // The dialog appears only without an earlier consent on this device.
        LocalStore.Delete("privacy_agreement_key");
        using var home = Open(client, folder);
        Await(client, () => Scenes.FindFirst<PrivacyPoliceDialog>() is { IsOpened: true });

        // New players don't sign in before they have accepted.
        client.Step(30);
        // The steps before this give a sign-in that comes too early the time to happen.
        Assert.False(client.Do(() => ZenkPlayerApi.IsInitialized));
        client.Input.Click(Scenes.FindFirst<PrivacyPoliceDialog>()!.GetComponentsInChildren<Button>().Single());
        Await(client, () => IsInMenu(client));

        var bar = (Sidebar)TabBar.RootTab!;
        // Opens the tabs one after the other. Each must become active and then run for 30 more
        // steps before the next click.
        foreach (var button in bar.GetComponentsInChildren<SidebarButton>())
        {
            button.ButtonControl.Click();
            Await(client, () => ((Component)button.TabController!).SceneObject.Active);
            client.Step(30);
        }
    }

    [Fact]
    public void Players_are_asked_again_when_the_agreement_has_changed()
    {
        const string key = "privacy_agreement_key";
        var files = new CloudKeyValueStorage();
        using var menu = new MenuBed("Anna");
        // MenuBed accepts on the device, and the menu then stores version 1 for the player.
        // Without this wait, that save could still arrive later and overwrite the version 0 below.
        UntilAccepted();
        // Version 0 is older than the current 1, so the menu must ask again although the device
        // has already accepted.
        menu.Residents.Await(0, () => files.SaveAsync(key, new PrivacyInfo { DocumentVersion = 0 }));
        menu[0].Do(() => Scenes.Load("Main", additive: false));
        menu.Click(0, "Foot/Accept");
        menu.UntilInMenu(0);
        UntilAccepted();

        void UntilAccepted() => menu.Until(() => menu[0].Do(() => files.Load<PrivacyInfo>(key) is { DocumentVersion: 1 }));
    }

    [Fact]
    public void When_the_window_with_the_server_closes_the_next_one_takes_over()
    {
        // Both windows use this folder and the same port for metrics, so just one of them can
        // serve at a time.
        var folder = TemporaryFolder.Create();
        using var bench = new Bench(2);
        var metricsPort = FindFreePort();
        using var first = Open(bench[0], folder, metricsPort);
        using var second = Open(bench[1], folder, metricsPort);
        bench.Until(() => bench.Clients.All(IsInMenu), seconds: 60);
        var player = bench[1].Do(() => ZenkPlayerService.Instance!.Player!.Id);
        Assert.NotEqual(player, bench[0].Do(() => ZenkPlayerService.Instance!.Player!.Id));
        Assert.True(first.IsServing && !second.IsServing);

        // The using statement disposes the server again at the end of the test, so Dispose has to
        // allow a second call.
        first.Dispose();
        // The second window must be seen leaving the menu first. Otherwise the next wait could
        // succeed at once, before the takeover has begun.
        bench.Until(() => bench[1].Do(() => !IsInMenu(bench[1])), seconds: 60);
        bench.Until(() => bench.Clients.All(IsInMenu), seconds: 60);
        Assert.True(second.IsServing);
        // The new server works on the same folder, so the player keeps the account.
        Assert.Equal(player, bench[1].Do(() => ZenkPlayerService.Instance!.Player!.Id));

        bench[1].Do(() => AnalyticsManager.InAppSuccess("gold", "store", 4.5m, "EUR"));
        // The event is counted by the server that took over, under its place, item and price, with
        // two decimals: 4.5 becomes 4.50.
        bench.Until(() =>
            second.Backend!.Do(server => server.Db.Long($"SELECT count(*) FROM counter WHERE event = 'store:gold:4.50 EUR'")) == 1
        );
    }

    [Fact]
    public void Who_signs_in_on_a_second_computer_can_stay_there()
    {
        var folder = TemporaryFolder.Create();
        using var bench = new Bench(2);
        using var first = Open(bench[0], folder);
        bench.Until(() => IsInMenu(bench[0]), seconds: 60);
        string AccountOf(int i) => Path.Combine(bench[i].App.DataFolder, "account.pem");
        // The copy has to happen after the first client has created its account and before the
        // second one starts. Both then sign in as the same player, and File.Copy would throw if
        // the target already existed.
        File.Copy(AccountOf(0), AccountOf(1));
        using var second = Open(bench[1], folder);
        bench.Until(() => bench[0].App.IsQuitting, seconds: 60);
        // These two seconds show that the second client stays, and that the two don't keep signing
        // each other out.
        bench.Run(2);

        // Assert.Single also makes sure that the player sees one dialog and not several.
        Assert.Contains("signed in elsewhere", Assert.Single(Said(0)));
        Assert.Empty(Said(1));
        Assert.True(IsInMenu(bench[1]));

        string[] Said(int i) =>
            bench[i]
                .Do(() =>
                    Scenes.FindAll<Dialog>().Select(d => string.Concat(d.GetComponentsInChildren<Label>().Select(l => l.Text))).ToArray()
                );
    }

    [Fact]
    public void The_game_only_uses_a_join_file_with_the_host_that_the_server_has_written()
    {
        using var bench = new Bench();
        var friends = TemporaryFolder.Create();
        var (keys, line, server) = (bench.Backend.Settings, bench.Line.Port, bench.Backend.Identity);
        // The server's signature is real but was made for a different host than the one in the
        // file, so the game must refuse the address and name it on screen.
        var file = new JoinFile(
            "",
            "evil.example",
            line,
            keys.Key,
            keys.Iv,
            Server: server.PublicKey,
            HostSignature: JoinFile.Sign("friend.example", server)
        );
        file.Write(friends);
        bench[0].Expect("evil.example");
        using (Open(bench[0], TemporaryFolder.Create(), friends: friends))
            bench.Until(() => bench[0].Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains("evil.example"))), seconds: 60);

        // On the same computer, any address is allowed.
        (file with { Host = "localhost" }).Write(friends);
        using var home = Open(bench[0], TemporaryFolder.Create(), friends: friends);
        bench.Until(() => IsInMenu(bench[0]), seconds: 60);
        file.Write(friends);
        // The refused file has been written again while the game is running. Opening once more
        // must keep the host in use and not take the one from the file.
        Assert.Equal("localhost", home.Open().Host);
    }

    [Fact]
    public void A_player_reads_where_no_server_answers()
    {
        using var bench = new Bench();
        var friends = TemporaryFolder.Create();
        // Nothing listens on the port that FindFreePort returns, so the connection fails and the
        // message has to name the host.
        new JoinFile("", "localhost", FindFreePort(), new('k', 16), new('i', 16), Server: []).Write(friends);
        using var home = Open(bench[0], TemporaryFolder.Create(), friends: friends);
        bench.Until(() => bench[0].Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains("at localhost"))), seconds: 60);
    }

    /// <summary>
    /// The first row gives the server a version that differs from the game's. The second leaves the
    /// version null, so that the server's date of 2015 is the reason for the refusal.
    /// </summary>
    [Theory]
    [InlineData("9.0.0", 2025, "another version")]
    [InlineData(null, 2015, "Check the date")]
    public void A_player_reads_why_a_friends_server_refuses_them(string? version, int year, string reason)
    {
        // A FakeTimeProvider stands still unless it is advanced, so the server stays on 1 January
        // of the given year.
        using var bench = new Bench
        {
            SetUpBackend = options =>
                options with
                {
                    GameVersion = version,
                    Clock = new FakeTimeProvider(new DateTimeOffset(year, 1, 1, 0, 0, 0, default)),
                },
        };
        var friends = TemporaryFolder.Create();
        var (keys, server) = (bench.Backend.Settings, bench.Backend.Identity);
        new JoinFile("", "localhost", bench.Line.Port, keys.Key, keys.Iv, Server: server.PublicKey).Write(friends);
        using var home = Open(bench[0], TemporaryFolder.Create(), friends: friends);
        bench.Until(() => bench[0].Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains(reason))), seconds: 60);
    }

    /// <summary>
    /// Starts the game in a client with its own server settings, and leaves it to the caller to
    /// dispose the server. Port 0 lets the system choose a free port, so tests don't collide. The
    /// server shares the client's clock, so that both agree on the time.
    /// </summary>
    private static HomeServer Open(Client client, string folder, int? metricsPort = null, string? friends = null)
    {
        var home = new HomeServer(
            new BackendOptions(folder)
            {
                Port = 0,
                AnalyticsPort = metricsPort,
                Clock = client.App.Clock,
            },
            new RoomServerOptions { AllowGuests = true },
            0,
            friends
        );
        client.Do(() =>
        {
            Recipes.Open();
            // The server must be current before the Main scene loads, since the start of the game
            // relies on it.
            HomeServer.Current = home;
            Scenes.Load("Main", additive: false);
        });
        return home;
    }

    /// <summary>
    /// Binding to port 0 makes the system pick a port, which can be read only after Start. The
    /// listener closes on return, so the port is free for the caller but not reserved.
    /// </summary>
    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>
    /// Looks for inactive objects too, because the splash screen may be switched off once it is
    /// done. Without any splash screen the pattern does not match, and the client does not count as
    /// in the menu.
    /// </summary>
    private static bool IsInMenu(Client client) => client.Do(() => Scenes.FindFirst<SplashScreen>(inactive: true) is { IsVisible: false });

    /// <summary>
    /// Steps the client between the checks and gives its log as the message if the condition never
    /// comes true.
    /// </summary>
    private static void Await(Client client, Func<bool> isTrue) => Patience.Until(isTrue, () => client.Step(), () => client.Log);
}
