/*
 * Looks for layout faults on the menu's pages, the pause screens and the screen behind the M key
 * in several window shapes. The tests bring a client to a screen and pass it to FindFaults with
 * the Run method of their test bed, since time has to pass after a resize. FindFaults puts the
 * size before each fault, so a failure tells where to look. Faults are collected rather than
 * asserted one by one, and a single run reports them together.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Tools;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Players have laptops, old and very wide screens, and windows that take half of one.</summary>
public sealed class WindowShapeTests
{
    /// <summary>
    /// The ratios run from 0.89 (960 x 1080, higher than wide) through 1.33 and 1.6 to 2.39 (1720 x
    /// 720).
    /// </summary>
    private static readonly (int Width, int Height)[] _shapes =
    [
        (1280, 800),
        (1024, 768),
        (800, 600),
        (1720, 720),
        (960, 1080),
        (1280, 720),
    ];

    [Fact]
    public void Every_page_fits_every_shape_of_the_window()
    {
        using var menu = new MenuBed("Ada");
        var client = menu[0];
        var faults = new List<string>();
        OutageTests.Tour(
            menu,
            (_, _) =>
            {
                // Answers can still change what a page shows, so they are awaited before it is
                // measured.
                OutageTests.AwaitAnswers(menu);
                faults.AddRange(FindFaults(client, menu.Run));
            }
        );
        // Parts shared by several pages report the same fault again and again, hence Distinct.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
    }

    [Fact]
    public void The_pause_screen_of_a_match_fits_every_shape_of_the_window()
    {
        using var match = new MatchBed(1, "Defuse", "Saltgate");
        // Added before the match is joined, because LookAtPauseScreen needs a SettingsTabBar in
        // the scene.
        match[0].Do(() => PausePages.Add(new SettingsPausePage()));
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        match.Run(1);
        Assert.Equal([], LookAtPauseScreen(match[0], match.Run));
    }

    [Fact]
    public void The_pause_screen_of_a_level_without_a_match_fits_every_shape_of_the_window()
    {
        using var bench = new Bench(1);
        var client = bench[0];
        client.Do(() =>
        {
            Recipes.Open();
            EmbeddedRooms.Port = bench.RoomPort;
            LevelTesting.Begin(LevelCatalog.GetLevel("TargetYard"));
        });
        // HasInstance is asked first, so that Instance isn't used before the level has created the
        // manager.
        bench.Until(() => client.Do(() => PlayerManager.HasInstance && PlayerManager.Instance.LocalPlayer is { IsInstantiated: true }), 60);
        bench.Run(1);
        Assert.Equal([], LookAtPauseScreen(client, bench.Run));
        // The pause screen is still up after LookAtPauseScreen, so Escape is tapped again before
        // M.
        client.Input.Tap(Key.Escape);
        bench.Run(0.5);
        client.Input.Tap(Key.M);
        bench.Run(0.5);
        Assert.Equal([], FindFaults(client, bench.Run));
    }

    /// <summary>Opens each page, and each page of the settings.</summary>
    private static string[] LookAtPauseScreen(Client client, Action<double> run)
    {
        client.Input.Tap(Key.Escape);
        run(0.5);
        var faults = FindFaults(client, run);
        foreach (var button in client.Do(() => Scenes.FindFirst<PauseSideBar>()!.GetComponentsInChildren<TabButton>()))
            if (client.Do(() => button.TabController) != null)
            {
                Click(button);
                faults.AddRange(FindFaults(client, run));
            }
        foreach (var button in client.Do(() => Scenes.FindFirst<SettingsTabBar>()!.GetComponentsInChildren<TabButton>()))
        {
            Click(button);
            faults.AddRange(FindFaults(client, run));
        }
        return [.. faults.Distinct()];

        void Click(Component target)
        {
            client.Input.Click(target);
            // Gives the page half a second to appear before it is measured.
            run(0.5);
        }
    }

    private static List<string> FindFaults(Client client, Action<double> run)
    {
        var faults = new List<string>();
        foreach (var (width, height) in _shapes)
        {
            client.Resize(width, height);
            run(0.1);
            faults.AddRange(client.ScreenFaults.Select(fault => $"{width}x{height}: {fault}"));
        }
        // Goes back to one known size, so that the caller's next click doesn't happen in the last
        // shape of the list.
        client.Resize(1280, 800);
        run(0.1);
        return faults;
    }
}
