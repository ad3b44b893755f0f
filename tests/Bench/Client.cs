using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>
/// A complete client without a window, with its own folder. Its clock only moves with its frames. An unexpected error line fails the test.
/// A single client is current on the test's thread; several are controlled by a <see cref="Bench"/>.
/// </summary>
public sealed class Client : IDisposable
{
    private readonly string _folder = TemporaryFolder.Create();
    private readonly List<string> _expected = [];
    private readonly List<LogLine> _lines = [];
    private readonly List<LogLine> _errors = [];
    private readonly FakeTimeProvider? _clock;
    private readonly IDisposable? _entered;
    private bool _hasQuit;

    /// <param name="content">Assets of the content as pairs of path and text. If empty, the client has the game's content.</param>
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
        // The menu only asks for this on the first start.
        LocalStore.SetText("privacy_agreement_key", "accepted");
        EngineLog.Written += Check;
    }

    public App App { get; }

    public ClientInput Input { get; }

    /// <summary>The last lines of the client's log, for the messages of failed tests.</summary>
    public string Log
    {
        get
        {
            lock (_lines)
                return string.Join('\n', _lines.TakeLast(30));
        }
    }

    /// <summary>Loads all content and returns the errors, with file and line.</summary>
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

    /// <summary>True for tests that cause errors on purpose and check <see cref="Errors"/> themselves.</summary>
    public bool ForgivesErrors { get; set; }

    /// <summary>Error lines that no test expected.</summary>
    public IReadOnlyList<LogLine> Errors
    {
        get
        {
            lock (_lines)
                return [.. _errors];
        }
    }

    /// <summary>Allows one error line that contains this text.</summary>
    public void Expect(string text)
    {
        lock (_lines)
            _expected.Add(text);
    }

    /// <summary>Runs an action with this client as the current one.</summary>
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

    public T? Find<T>()
        where T : class => Do(() => Scenes.FindFirst<T>());

    /// <summary>Changes the quality as the engine does it by itself, for example on a slow computer.</summary>
    public void PickQuality(QualityLevel level) => Do(() => Quality.Settings.Pick(level));

    /// <summary>Changes the size of the window.</summary>
    public void Resize(int width, int height) => Do(() => Screen.Resize(width, height));

    /// <summary>What players would call broken on the screen, such as texts over each other.</summary>
    public string[] ScreenFaults => Do(Tests.ScreenFaults.Find);

    /// <summary>Saves the client's picture as a PNG file. False if this machine can't draw; then the test should end.</summary>
    public bool SavePicture(string file) => App.SavePicture(file);

    public bool SavePicture(string file, Camera camera, int width, int height) => App.SavePicture(file, camera, width, height);

    /// <summary>Saves a part of a canvas.</summary>
    public bool SavePicture(string file, CanvasRect part) => App.SavePicture(file, part);

    /// <summary>The processor time that this client's frames have taken.</summary>
    public TimeSpan Busy { get; private set; }

    /// <summary>Closes the game, like the button of its window.</summary>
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
