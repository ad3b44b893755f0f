using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Players who have come into the menu and click like people.</summary>
internal sealed class MenuBed : IDisposable
{
    private readonly Residents _residents;

    public MenuBed(params string[] names)
    {
        _residents = new Residents(names);
        foreach (var client in _residents.Bench.Clients)
            client.Do(() =>
            {
                Quality.MaxLod = 3;
                EmbeddedRooms.Port = _residents.Bench.RoomPort;
                LocalStore.SetInt("tutorial", 1);
                Scenes.Load("Main", additive: false);
            });
        for (var i = 0; i < names.Length; i++)
            UntilInMenu(i);
    }

    public Client this[int i] => _residents[i];
    public Residents Residents => _residents;

    public void UntilInMenu(int i) => Until(() => this[i].Find<SplashScreen>() == null && this[i].Find<PlayController>() != null, 60);

    public void Play(int i, string mode)
    {
        Click(i, "Play/Area/Start");
        Run(0.5);
        if (this[i].Find<RegionSelectController>() != null)
            Click(i, "Rows/Row");
        Click(i, mode);
        Click(i, "Bar/Select");
    }

    public bool IsInMatch(int i) => this[i].Do(() => GameController.HasInstance && GameController.Instance.CurrentStateId != 0);

    /// <summary>Waits until it can be clicked, and clicks.</summary>
    /// <param name="path">The last names of its path.</param>
    public void Click(int i, string path)
    {
        Button? Button() => this[i].Do(() => Scenes.FindAll<Button>().FirstOrDefault(button => PathOf(button).EndsWith("/" + path)));
        for (var waited = 0; Button() == null; waited++)
        {
            Assert.True(
                waited < 100,
                $"Nothing to click at {path}, but at\n{string.Join('\n', this[i].Do(() => Scenes.FindAll<Button>().Select(PathOf)))}"
            );
            Run(0.1);
        }
        _residents.Bench.Run(0.4);
        this[i].Input.Click(Button()!);
    }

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
