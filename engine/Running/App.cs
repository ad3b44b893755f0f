using System.Collections.Concurrent;
using System.Diagnostics;

namespace Korvanth.Engine;

public sealed record AppOptions
{
    /// <summary>Runs without a window and with a virtual screen of 1280 x 720. Nothing is drawn.</summary>
    public bool Headless { get; init; } = true;
    public string Title { get; init; } = "Vashmere";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>The limit of the frame rate, independent of all settings.</summary>
    public int MostFps { get; init; } = 1000;

    /// <summary>The folder for permanent data. Several clients on one computer need different folders.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder with the game's content. By default next to the program or in a parent folder.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The capabilities of the device. Null to read them from the data folder.</summary>
    public DeviceProfile? Device { get; init; }

    /// <summary>Replaces the system's dialog for choosing a file. Called on its own thread.</summary>
    public Func<string?>? ChooseFile { get; init; }

    /// <summary>The same seed and the same steps give the same result.</summary>
    public int? Seed { get; init; }
    public TimeProvider? Clock { get; init; }
}

/// <summary>
/// Receives messages at the beginning of a frame and sends messages at its end. It must catch the exceptions of single messages itself.
/// </summary>
public interface IFrameService
{
    void Receive();
    void Send();
}

/// <summary>A complete client with its clock, scenes, objects and services. Several can run in one process.</summary>
public sealed class App : IDisposable
{
    private static readonly PerApp<App?> _current = new();

    private readonly AppScope _scope;
    private readonly AppContext _context;
    private readonly List<Action>[] _stages = [.. Enum.GetValues<Stage>().Select(_ => new List<Action>())];
    private readonly List<IFrameService> _services = [];
    private readonly World _world;
    private double _unsimulated;
    private double _physicsNow;
    private bool _hasQuit;

    static App()
    {
        // Many requests block a thread each, and the thread pool would only add one every half second.
        ThreadPool.SetMinThreads(64, 64);
        TaskScheduler.UnobservedTaskException += (_, e) =>
        {
            EngineLog.Exception(e.Exception, "a forgotten task");
            e.SetObserved();
        };
    }

    public App(AppOptions options)
    {
        Options = options;
        DataFolder = options.DataFolder ?? UserFolder.Path;
        Directory.CreateDirectory(DataFolder);
        _scope = new AppScope(options.Clock);
        _context = new AppContext(this);
        using var _ = Enter();
        _current.Value = this;
        _world = World.Current;
        Routines = new RoutineRunner();
        Subsystems.Begin(this);
    }

    /// <summary>The client of the current thread or task.</summary>
    public static App Current => _current.Value ?? throw new InvalidOperationException("No client runs here.");

    /// <summary>Null in tools and tests without a client.</summary>
    internal static App? CurrentOrNone => _current.Value;

    public AppOptions Options { get; }
    public TimeProvider Clock => _scope.Clock;
    public string DataFolder { get; }

    /// <summary>This frame is the last one, because <see cref="Quit"/> was called.</summary>
    public bool IsQuitting { get; private set; }

    internal RoutineRunner Routines { get; }

    /// <summary>Runs the simulation of one physics step.</summary>
    internal Action Simulate = static () => { };

    /// <summary>Adds work of a subsystem to a stage.</summary>
    internal void On(Stage stage, Action work) => _stages[(int)stage].Add(work);

    public void Add(IFrameService service) => _services.Add(service);

    /// <summary>Can be called on any thread. The action runs later on the main thread.</summary>
    public void Post(Action work) => _context.Post(static w => ((Action)w!)(), work);

    /// <summary>Makes this client current on this thread until the result is disposed.</summary>
    public IDisposable Enter() =>
        ReferenceEquals(AppScope.Current, _scope) && ReferenceEquals(SynchronizationContext.Current, _context)
            ? Entered.Already
            : new Entered(_scope.Enter(), _context);

    /// <summary>Runs one frame.</summary>
    public void Step(double seconds)
    {
        using var _ = Enter();
        Time.Clock.Value.Advance(seconds);
        RunStage(Stage.ClockAndInput);
        RunStage(Stage.MessagesIn);
        foreach (var service in _services)
            Guard.Try(service, static s => s.Receive());
        RunStage(Stage.PostedWork);
        _context.Run();
        RunStage(Stage.Scenes);
        RunStage(Stage.FirstCalls);
        _world.CallStarted();
        RunStage(Stage.PointerAndText);
        _world.CallStarted();
        RunPhysics();
        _world.CallStarted();
        RunStage(Stage.Frame);
        _world.Frame.Run();
        RunStage(Stage.Routines);
        Routines.RunFrame();
        RunStage(Stage.Animators);
        RunStage(Stage.LateFrame);
        _world.LateFrame.Run();
        RunStage(Stage.Destruction);
        _world.DestroyDoomed();
        RunStage(Stage.Layout);
        RunStage(Stage.Drawing);
        RunStage(Stage.FrameEnd);
        Routines.RunFrameEnd();
        RunStage(Stage.MessagesOut);
        foreach (var service in _services)
            Guard.Try(service, static s => s.Send());
        _world.DestroyDoomed();
        RunStage(Stage.Close);
    }

    private void RunStage(Stage stage)
    {
        foreach (var work in _stages[(int)stage])
            try
            {
                work();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, stage);
            }
    }

    private void RunPhysics()
    {
        RunStage(Stage.Physics);
        var clock = Time.Clock.Value;
        _unsimulated = Math.Min(_unsimulated + clock.Delta, 5 * Time.Step);
        var (now, delta) = (clock.Now, clock.Delta);
        for (; _unsimulated >= Time.Step - 1e-6; _unsimulated -= Time.Step)
        {
            _physicsNow = Math.Max(_physicsNow + Time.Step, now - _unsimulated);
            (clock.Now, clock.Delta) = (_physicsNow, Time.Step);
            _world.PhysicsStep.Run();
            Guard.Try(Simulate);
            Routines.RunStep();
        }
        (clock.Now, clock.Delta) = (now, delta);
    }

    /// <summary>Runs frames in real time until the client is closed.</summary>
    public void Run()
    {
        var watch = Stopwatch.StartNew();
        double last = watch.Elapsed.TotalSeconds - 1.0 / 240,
            due = last;
        using var _ = Enter();
        while (!IsQuitting)
        {
            var now = watch.Elapsed.TotalSeconds;
            Step(Math.Max(now - last, 1e-5));
            last = now;
            // Relative to the time when the last frame was due, so that a late one shortens the next wait.
            due = Math.Max(due + ShortestFrame, now);
            var rest = due - watch.Elapsed.TotalSeconds;
            if (rest > 0)
                Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
        Dispose();
    }

    /// <summary>In seconds.</summary>
    private double ShortestFrame
    {
        get
        {
            // Limits the frame rate to that of the monitor if the driver does not.
            var most =
                Quality.TargetFps is > 0 and var wanted ? wanted
                : Screen.HasVerticalSync ? Screen.RefreshRate * 1.1
                : double.PositiveInfinity;
            return 1 / Math.Min(most, Options.MostFps);
        }
    }

    /// <summary>The current frame is the last one.</summary>
    public void Quit() => IsQuitting = true;

    public void Dispose()
    {
        if (_hasQuit)
            return;
        _hasQuit = true;
        IsQuitting = true;
        using var _ = Enter();
        foreach (var component in _world.AllComponents())
            if (component.IsCreated)
                Guard.Try(component, static c => c.OnQuit());
        foreach (var scene in _world.Everything.ToArray())
            _world.DestroyScene(scene);
        Routines.ReportFailures();
        Subsystems.End(this);
    }

    private sealed class Entered : IDisposable
    {
        /// <summary>Avoids an allocation if the client is already current.</summary>
        public static readonly IDisposable Already = new Nothing();

        private readonly IDisposable _scope;
        private readonly SynchronizationContext? _before = SynchronizationContext.Current;

        public Entered(IDisposable scope, AppContext context)
        {
            _scope = scope;
            SynchronizationContext.SetSynchronizationContext(context);
        }

        public void Dispose()
        {
            SynchronizationContext.SetSynchronizationContext(_before);
            _scope.Dispose();
        }
    }

    private sealed class Nothing : IDisposable
    {
        public void Dispose() { }
    }

    /// <summary>Runs posted work on the main thread in its order.</summary>
    private sealed class AppContext(App app) : SynchronizationContext
    {
        private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _posted = [];

        public override void Post(SendOrPostCallback work, object? state) => _posted.Enqueue((work, state));

        public override void Send(SendOrPostCallback work, object? state)
        {
            using var _ = app.Enter();
            work(state);
        }

        public override SynchronizationContext CreateCopy() => this;

        public void Run()
        {
            // Work that is posted meanwhile waits for the next frame.
            for (var due = _posted.Count; due > 0 && _posted.TryDequeue(out var item); due--)
                try
                {
                    item.Work(item.State);
                }
                catch (Exception failure)
                {
                    EngineLog.Exception(failure, "posted work");
                }
        }
    }
}
