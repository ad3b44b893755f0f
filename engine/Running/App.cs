using System.Collections.Concurrent;
using System.Diagnostics;

namespace Korvanth.Engine;

public sealed record AppOptions
{
    /// <summary>Without a window everything runs but drawing, on a screen of 1280 x 720.</summary>
    public bool Headless { get; init; } = true;
    public string Title { get; init; } = "Vashmere";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Frames a second that it never exceeds, whatever its settings say.</summary>
    public int MostFps { get; init; } = 1000;

    /// <summary>Where this client keeps what must survive its end. Two clients on one machine use two folders.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where the texts of the game lie; found beside the program, or above it, when not given.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>What the device can do; otherwise as the data folder says.</summary>
    public DeviceProfile? Device { get; init; }

    /// <summary>How a file is chosen, on a thread of its own; otherwise in the system's dialog.</summary>
    public Func<string?>? ChooseFile { get; init; }

    /// <summary>The same seed and steps give the same run.</summary>
    public int? Seed { get; init; }
    public TimeProvider? Clock { get; init; }
}

/// <summary>Takes messages at a frame's begin and gives them away at its end. It guards each single message itself.</summary>
public interface IFrameService
{
    void Receive();
    void Send();
}

/// <summary>A whole client: its clock, scenes, objects, services and data. Several run side by side in one process.</summary>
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
        // Many requests block a worker each; the pool would add one only every half second.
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

    /// <summary>The client whose main thread this is, or from whose main thread this task or thread was started.</summary>
    public static App Current => _current.Value ?? throw new InvalidOperationException("No client runs here.");

    /// <summary>None in tools and tests that need no client.</summary>
    internal static App? CurrentOrNone => _current.Value;

    public AppOptions Options { get; }
    public TimeProvider Clock => _scope.Clock;
    public string DataFolder { get; }
    public string TempFolder => Directory.CreateDirectory(Path.Combine(DataFolder, "temp")).FullName;

    /// <summary>Set by <see cref="Quit"/>: the present frame is the last.</summary>
    public bool IsQuitting { get; private set; }

    internal RoutineRunner Routines { get; }

    /// <summary>The simulation of one physics step, between the hooks before it and the waits after it.</summary>
    internal Action Simulate = static () => { };

    /// <summary>Adds a subsystem's share to a stage, after what is there.</summary>
    internal void On(Stage stage, Action work) => _stages[(int)stage].Add(work);

    public void Add(IFrameService service) => _services.Add(service);

    /// <summary>Any thread: runs in the stage for posted work, never inside the call.</summary>
    public void Post(Action work) => _context.Post(static w => ((Action)w!)(), work);

    /// <summary>Makes this client current on this thread until the result is disposed.</summary>
    public IDisposable Enter() =>
        ReferenceEquals(AppScope.Current, _scope) && ReferenceEquals(SynchronizationContext.Current, _context)
            ? Entered.Already
            : new Entered(_scope.Enter(), _context);

    /// <summary>One frame.</summary>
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

    /// <summary>Frames in real time until somebody quits or closes the window.</summary>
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
            // Counted from when the last one was due: a wait that ends late shortens the next.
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
            // Where the driver does not wait for the monitor, this keeps near to its rate.
            var most =
                Quality.TargetFps is > 0 and var wanted ? wanted
                : Screen.HasVerticalSync ? Screen.RefreshRate * 1.1
                : double.PositiveInfinity;
            return 1 / Math.Min(most, Options.MostFps);
        }
    }

    /// <summary>The present frame is the last.</summary>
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
        /// <summary>Most frames begin where the client is current: they need no memory for it.</summary>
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

    /// <summary>Brings work back to the main thread, first in, first out.</summary>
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
            // What the work posts in its turn waits for the next frame.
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
