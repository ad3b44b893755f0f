using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Korvanth.Base;

/// <summary>
/// Threads with a low priority for long computations, such as lighting, models and pictures, and for bots. The game starts fast and stays
/// smooth even if they use all cores.
/// </summary>
public sealed partial class Workers : TaskScheduler
{
    /// <summary>The lowest priority on Linux is 19, the normal one 0.</summary>
    private const int Niceness = 10;

    [PerProcess]
    private static readonly Workers _all = new();

    [PerProcess]
    private static readonly ParallelOptions _patient = new() { TaskScheduler = _all };

    [PerProcess]
    private static readonly ParallelOptions _urgent = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };

    [ThreadStatic, PerProcess]
    private static bool _isWorker;

    private readonly BlockingCollection<Task> _waiting = [];
    private readonly Lazy<bool> _areStarted;

    private Workers() => _areStarted = new(Start);

    // At least two: pictures that somebody looks at must not wait for the lighting of a whole level.
    public override int MaximumConcurrencyLevel { get; } = Math.Max(2, Environment.ProcessorCount - 1);

    public static Task Run(Action work) => Task.Factory.StartNew(work, default, TaskCreationOptions.DenyChildAttach, _all);

    /// <summary>
    /// Runs the body for each number on all cores. Only calls from a worker use the low priority, because otherwise the caller is waiting.
    /// </summary>
    public static void For(int from, int to, Action<int> body) => Parallel.For(from, to, _isWorker ? _patient : _urgent, body);

    public static ParallelOptions Options(int most, CancellationToken stop) =>
        new()
        {
            TaskScheduler = _all,
            MaxDegreeOfParallelism = most,
            CancellationToken = stop,
        };

    /// <summary>Starts a thread with a low priority. It belongs to no client, so it does not keep one in memory.</summary>
    public static void StartThread(string name, Action work) =>
        new Thread(() =>
        {
            StepBack();
            work();
        })
        {
            IsBackground = true,
            Name = name,
        }.UnsafeStart();

    /// <summary>Lowers the priority of the current thread for good.</summary>
    private static void StepBack()
    {
        // The runtime ignores priorities on Linux.
        if (OperatingSystem.IsLinux())
            _ = SetPriority(which: 0, who: 0, Niceness);
        else
            Thread.CurrentThread.Priority = ThreadPriority.BelowNormal;
    }

    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int niceness);

    private bool Start()
    {
        for (var i = 0; i < MaximumConcurrencyLevel; i++)
            StartThread("Worker", Work);
        return true;
    }

    private void Work()
    {
        _isWorker = true;
        while (true)
            RunNext();
    }

    /// <summary>
    /// Leaves nothing of the task on the stack. A loop over all tasks would keep the latest one until the next, and that of a level has more
    /// than 100 MB.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void RunNext() => TryExecuteTask(_waiting.Take());

    protected override void QueueTask(Task task)
    {
        _ = _areStarted.Value;
        _waiting.Add(task);
    }

    /// <summary>A thread that waits for a task may run it. Otherwise, workers could wait for each other forever.</summary>
    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

    protected override IEnumerable<Task> GetScheduledTasks() => _waiting;
}
