namespace Korvanth.Tests.Engine;

/// <summary>A headless client for one test, current on its thread, with a folder of its own. An error line that was not announced fails the test.</summary>
public sealed class Client : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vashmere-test").FullName;
    private readonly List<string> _expected = [];
    private readonly List<LogLine> _errors = [];
    private readonly IDisposable _entered;

    /// <param name="content">Texts of the content by path; without any, the game's own content.</param>
    public Client(AppOptions? options = null, params (string Path, string Text)[] content)
    {
        options ??= new AppOptions();
        foreach (var (path, text) in content)
        {
            var file = Path.Combine(_folder, "content", path + ".xml");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
            options = options with { ContentFolder = Path.Combine(_folder, "content") };
        }
        App = new App(options with { DataFolder = _folder });
        _entered = App.Enter();
        EngineLog.Enabled = false;
        EngineLog.Written += Check;
    }

    public App App { get; }

    /// <summary>Announces an error line that has this text in it.</summary>
    public void Expect(string text) => _expected.Add(text);

    public void Step(int frames = 1, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < frames; i++)
            App.Step(seconds);
    }

    public void Dispose()
    {
        App.Dispose();
        _entered.Dispose();
        Directory.Delete(_folder, true);
        Assert.True(_errors.Count == 0, string.Join('\n', _errors));
        Assert.True(_expected.Count == 0, "Never logged: " + string.Join(", ", _expected));
    }

    private void Check(LogLine line)
    {
        lock (_errors)
            if (line.Level == LogLevel.Error && _expected.RemoveAll(e => line.ToString().Contains(e)) == 0)
                _errors.Add(line);
    }
}
