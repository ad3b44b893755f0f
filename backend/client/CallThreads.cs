using Korvanth.Base;

namespace Korvanth.Zenk;

/// <summary>
/// Runs each blocking call on its own thread. A sign-in has about twenty calls that wait in parallel, which is more than the thread pool starts
/// with.
/// </summary>
internal sealed class CallThreads : TaskScheduler
{
    private static readonly PerApp<CallThreads> _current = new(() => new CallThreads());

    private int _running;

    public static CallThreads OfThisApp => _current.Value;

    /// <summary>The number of calls that have not ended yet. A call only ends when the code that awaits it has been notified.</summary>
    public int Running => Volatile.Read(ref _running);

    public Task Run(Action action) => Task.Factory.StartNew(action, CancellationToken.None, TaskCreationOptions.HideScheduler, this);

    public Task<T> Run<T>(Func<T> function) =>
        Task.Factory.StartNew(function, CancellationToken.None, TaskCreationOptions.HideScheduler, this);

    protected override void QueueTask(Task task)
    {
        Interlocked.Increment(ref _running);
        // The task runs in the context of its caller, which contains the client.
        new Thread(() =>
        {
            TryExecuteTask(task);
            Interlocked.Decrement(ref _running);
        })
        {
            IsBackground = true,
            Name = "Backend Call",
        }.UnsafeStart();
    }

    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => false;

    protected override IEnumerable<Task> GetScheduledTasks() => [];
}
