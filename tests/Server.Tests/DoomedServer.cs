using System.Diagnostics;
using System.Globalization;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>A backend in its own process. Tests kill it and start it again with the same data.</summary>
internal sealed class DoomedServer : IBackendPlace, IDisposable
{
    private Process? _process;

    public DoomedServer() => Start();

    public string Folder { get; } = TemporaryFolder.Create();
    public int Port { get; private set; }
    public BackendSettings Settings { get; private set; } = null!;
    public TurnableClock Clock { get; } = new();

    /// <summary>The main method of that process. It runs the backend until it is killed, or until the tests end.</summary>
    public static void Main(string[] arguments)
    {
        using var server = BackendServer.TryStart(
            new BackendOptions(arguments[0])
            {
                Port = 0,
                HasPracticeTraders = false,
                GoldPerDay = 10_000,
                LongestSilence = TimeSpan.FromHours(1),
                Log = line => Console.Error.WriteLine(line),
            }
        )!;
        Console.WriteLine(server.Port);
        Console.In.ReadToEnd();
    }

    public void Restart()
    {
        Kill();
        Start();
    }

    public void Kill()
    {
        _process?.Kill();
        _process?.WaitForExit();
        _process = null;
    }

    public void Dispose()
    {
        Kill();
    }

    private void Start()
    {
        _process = Process.Start(
            new ProcessStartInfo("dotnet", ["exec", typeof(DoomedServer).Assembly.Location, Folder])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!;
        Port = int.Parse(_process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
        Settings = BackendSettings.Load(Path.Combine(Folder, "backend.json"), () => throw new FileNotFoundException());
    }
}
