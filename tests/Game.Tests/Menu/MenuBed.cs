using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Signed-in players in the complete menu. Tests click and type like real players.</summary>
internal sealed class MenuBed : IDisposable
{
    private readonly Residents _residents;

    public MenuBed(params string[] names)
        : this(new Residents(names), names.Length) { }

    /// <param name="players">The number of players who open the menu. A test can control the others.</param>
    public MenuBed(Residents residents, int players)
    {
        _residents = residents;
        foreach (var client in _residents.Bench.Clients.Take(players))
            client.Do(() =>
            {
                Quality.MaxLod = 3;
                EmbeddedRooms.Port = _residents.Bench.RoomPort;
                LocalStore.SetInt("tutorial", 1);
                PrivacyAgreement.AcceptOnDevice();
                Scenes.Load("Main", additive: false);
            });
        for (var i = 0; i < players; i++)
            UntilInMenu(i);
    }

    public Client this[int i] => _residents[i];
    public Residents Residents => _residents;

    public void UntilInMenu(int i) => Until(() => this[i].Find<SplashScreen>() == null && this[i].Find<PlayController>() != null, 60);

    /// <param name="mode">The name of the mode's button.</param>
    /// <param name="region">The row of the region to choose, if the player has not chosen one yet.</param>
    public void Play(int i, string mode, int region = 0)
    {
        Click(i, "Area/Start");
        Run(0.5);
        if (this[i].Find<RegionSelectController>() != null)
            Click(i, "Rows/Row", region);
        Run(0.5);
        if (
            Find(i, "More/Modes/" + mode, 0) is { } folded
            && this[i].Do(() => folded.Transform.Parent!.GetComponent<CanvasGroup>()!.Alpha < 1)
        )
            Click(i, "More/Open");
        Click(i, mode);
        Click(i, "Bar/Select");
    }

    /// <summary>Sets the player's level.</summary>
    public void SetLevel(int i, int level)
    {
        SetStats(i, new() { ["level_id"] = level });
    }

    /// <summary>Sets the player's statistics, as a room server does.</summary>
    public void SetStats(int i, Dictionary<string, int> stats)
    {
        _residents.Await(i, () => _residents.Backend.MatchBackend.StoreStats([new PlayerStats(_residents.IdOf(i), stats)]));
        Until(() => this[i].Do(() => stats.All(stat => ZenkPlayerStatsService.Instance!.GetIntStat(stat.Key) == stat.Value)));
    }

    /// <summary>Lists all objects of the menu, to find leaks between two visits.</summary>
    public string Remains(int i) =>
        this[i]
            .Do(() =>
                string.Join(
                    '\n',
                    Scenes.FindAll<Component>(inactive: true).Select(PathOf).Where(path => !path.Contains("/Soldier/")).Order()
                )
            );

    public bool IsInMatch(int i) => StateOf(i) != 0;

    /// <summary>The state of the match, or 0 without a match.</summary>
    public byte StateOf(int i) => this[i].Do(() => GameController.HasInstance ? GameController.Instance.CurrentStateId : (byte)0);

    /// <summary>Waits until an object can be clicked, and clicks it.</summary>
    /// <param name="path">The end of the object's path.</param>
    /// <param name="number">The index if several objects have the same path.</param>
    public void Click(int i, string path, int number = 0)
    {
        Patience.Until(
            () => Find(i, path, number) != null,
            () => Run(0.1),
            () => $"There is no {path} to click, only\n{this[i].Do(() => string.Join('\n', Scenes.FindAll<Button>().Select(PathOf)))}"
        );
        Run(0.4);
        this[i].Input.Click(Find(i, path, number)!);
        Run(0.1);
    }

    /// <summary>Clicks an object by its text.</summary>
    public void ClickText(int i, string text)
    {
        Run(0.4);
        this[i].Input.Click(this[i].Do(() => Scenes.FindAll<Label>().First(label => label.Text == text)));
        Run(0.1);
    }

    private Button? Find(int i, string path, int number) =>
        this[i].Do(() => Scenes.FindAll<Button>().Where(button => PathOf(button).EndsWith("/" + path)).ElementAtOrDefault(number));

    private static string PathOf(Component part)
    {
        var path = part.Name;
        for (var at = part.Transform.Parent; at != null; at = at.Parent)
            path = $"{at.Name}/{path}";
        return "/" + path;
    }

    public void Until(Func<bool> isTrue, double seconds = 20) => _residents.Until(isTrue, seconds);

    public void Run(double seconds) => _residents.Bench.Run(seconds);

    public void Dispose() => _residents.Dispose();
}
