using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>
/// A complete headless client with a folder of its own and a clock that only its steps move. An error line that was not announced
/// fails the test. One that is made alone is current on its test's thread; several are driven by a <see cref="Bench"/>.
/// </summary>
public sealed class Client : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vashmere-test").FullName;
    private readonly List<string> _expected = [];
    private readonly List<LogLine> _lines = [];
    private readonly List<LogLine> _errors = [];
    private readonly FakeTimeProvider? _clock;
    private readonly IDisposable? _entered;
    private bool _hasQuit;

    /// <param name="content">Texts of the content by path; without any, the game's own content.</param>
    public Client(AppOptions? options = null, params (string Path, string Text)[] content)
        : this(options ?? new AppOptions(), content, new FakeTimeProvider())
    {
        _entered = App.Enter();
    }

    internal Client(AppOptions options, (string Path, string Text)[] content, FakeTimeProvider? ownClock)
    {
        foreach (var (path, text) in content)
        {
            var file = Path.Combine(_folder, "content", path + ".xml");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
            options = options with { ContentFolder = Path.Combine(_folder, "content") };
        }
        _clock = ownClock;
        App = new App(
            options with
            {
                DataFolder = options.DataFolder ?? _folder,
                Clock = ownClock ?? options.Clock,
                Seed = options.Seed ?? 1,
            }
        );
        Input = new ClientInput(this);
        using var _ = App.Enter();
        EngineLog.Enabled = false;
        // Only the first visit to the menu asks for it.
        LocalStore.SetText("privacy_agreement_key", "accepted");
        EngineLog.Written += Check;
    }

    public App App { get; }

    public ClientInput Input { get; }

    /// <summary>The last lines of its log, for messages of tests.</summary>
    public string Log
    {
        get
        {
            lock (_lines)
                return string.Join('\n', _lines.TakeLast(30));
        }
    }

    /// <summary>Loads all content; what is wrong with it, by file and line.</summary>
    public IEnumerable<string> WrongContent
    {
        get
        {
            foreach (var entry in Assets.Store.Entries)
            {
                string? mistakes = null;
                try
                {
                    Assets.Store.Load(entry);
                }
                catch (ContentException failure)
                {
                    mistakes = failure.Message;
                }
                if (mistakes != null)
                    yield return mistakes;
            }
        }
    }

    /// <summary>For tests in which somebody provokes errors: they read <see cref="Errors"/> instead.</summary>
    public bool ForgivesErrors { get; set; }

    /// <summary>Error lines that were not announced.</summary>
    public IReadOnlyList<LogLine> Errors
    {
        get
        {
            lock (_lines)
                return [.. _errors];
        }
    }

    /// <summary>Announces one error line that has this text in it.</summary>
    public void Expect(string text)
    {
        lock (_lines)
            _expected.Add(text);
    }

    /// <summary>Acts with this client current.</summary>
    public void Do(Action action)
    {
        using var _ = App.Enter();
        action();
    }

    public T Do<T>(Func<T> action)
    {
        using var _ = App.Enter();
        return action();
    }

    /// <summary>The first active object of that name.</summary>
    public SceneObject? Find(string name) => Do(() => SceneObject.Find(name));

    public T? Find<T>()
        where T : class => Do(() => Scenes.FindFirst<T>());

    /// <summary>What it shows, as a PNG file. False where nothing can be drawn: the test has nothing to look at then.</summary>
    public bool SavePicture(string file) => App.SavePicture(file);

    public bool SavePicture(string file, Camera camera, int width, int height) => App.SavePicture(file, camera, width, height);

    /// <summary>One part of a canvas.</summary>
    public bool SavePicture(string file, CanvasRect part) => App.SavePicture(file, part);

    /// <summary>Processor time that its frames have taken.</summary>
    public TimeSpan Busy { get; private set; }

    /// <summary>The player closes the window. Nothing more happens here.</summary>
    public void Quit()
    {
        App.Dispose();
        _hasQuit = true;
    }

    public void Step(int frames = 1, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < frames && !_hasQuit; i++)
        {
            _clock?.Advance(TimeSpan.FromSeconds(seconds));
            var start = ProcessorTime.OfThisThread;
            App.Step(seconds);
            Busy += ProcessorTime.OfThisThread - start;
        }
    }

    public void Dispose()
    {
        App.Dispose();
        _entered?.Dispose();
        Directory.Delete(_folder, true);
        Assert.True(_errors.Count == 0 || ForgivesErrors, string.Join('\n', _errors));
        Assert.True(_expected.Count == 0, "Never logged: " + string.Join(", ", _expected));
    }

    private void Check(LogLine line)
    {
        lock (_lines)
        {
            _lines.Add(line);
            if (line.Level != LogLevel.Error)
                return;
            var announced = _expected.FindIndex(text => line.ToString().Contains(text));
            if (announced >= 0)
                _expected.RemoveAt(announced);
            else
                _errors.Add(line);
        }
    }
}
