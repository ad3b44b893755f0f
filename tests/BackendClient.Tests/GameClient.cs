/*
 * Runs the client library on a thread of its own, which plays the part of the game's main thread.
 * One queue feeds that thread: Do adds work from other threads, Context adds the continuations of
 * awaits that began there, and Run takes them out in order. The constructor initializes the
 * library on that thread before it returns, so calls may follow at once. Dispose closes the queue
 * and has to come last.
 */
using System.Collections.Concurrent;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk;
using Korvanth.Zenk.Auth;

namespace BackendClient.Tests;

/// <summary>A client of the backend with its own main thread, log and statics, like in the game.</summary>
internal sealed class GameClient : IDisposable
{
    private readonly BlockingCollection<Action> _work = [];
    private readonly Thread _mainThread;
    private ZenkEngineBridge? _bridge;

    /// <summary>All lines of the client's log, including debug lines.</summary>
    public ConcurrentQueue<string> Log { get; } = new();

    public GameClient(ScriptedServer server, Func<ZenkSettings, ZenkSettings>? change = null)
        : this(
            new ZenkSettings
            {
                GameId = "vashmere",
                GameVersion = "1.2.3",
                Key = ScriptedServer.Key,
                Iv = ScriptedServer.Iv,
                Port = server.Port,
            },
            change
        ) { }

    public GameClient(ZenkSettings settings, Func<ZenkSettings, ZenkSettings>? change = null)
    {
        _mainThread = new Thread(Run) { IsBackground = true };
        // Thread.Start passes the caller's execution context on, so the thread has to start while
        // the new scope is entered.
        using (new AppScope().Enter())
            _mainThread.Start();
        Do(() =>
        {
            EngineLog.Enabled = false;
            EngineLog.Written += line => Log.Enqueue(line.ToString());
            ZenkSettings.Instance = change?.Invoke(settings) ?? settings;
            _bridge = ZenkEngineApi.Init(ZenkEnvironment.Production);
            Logger.LogDebug = true;
        });
    }

    public bool IsOnMainThread => Thread.CurrentThread == _mainThread;

    public bool IsReady => Do(() => ZenkPlayerApi.Instance.IsConnectedAndReady);

    /// <summary>Runs an action on the client's main thread and waits for it.</summary>
    public T Do<T>(Func<T> action)
    {
        // Queued work would never get its turn here, because this thread would block while it
        // waits for itself.
        if (IsOnMainThread)
            return action();
        var done = new TaskCompletionSource<T>();
        _work.Add(() =>
        {
            try
            {
                done.SetResult(action());
            }
            catch (Exception e)
            {
                // The exception reaches the caller through the task. Thrown here, it would leave
                // Run and end the thread.
                done.SetException(e);
            }
        });
        return Eventually.Result(done.Task);
    }

    public void Do(Action action) =>
        Do(() =>
        {
            action();
            return true;
        });

    /// <summary>Calls a service and waits for the answer. The main thread stays free for events.</summary>
    public void Await(Func<Task> call) =>
        Await(async () =>
        {
            await call();
            return true;
        });

    /// <summary>
    /// Do returns at the first unfinished await, and the waiting happens on the caller's thread.
    /// Call it from outside the main thread, which has to run the continuations.
    /// </summary>
    public T Await<T>(Func<Task<T>> call) => Eventually.Result(Do(call));

    public Task SignIn(string code = "code") => Do(() => ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), null));

    public Task Reconnect() => Do(() => ZenkPlayerApi.Instance.ReconnectAsync());

    public void Dispose()
    {
        // This needs the queue, so it comes before CompleteAdding, after which Add throws.
        Do(() => _bridge!.OnDestroy());
        _work.CompleteAdding();
    }

    private void Run()
    {
        SynchronizationContext.SetSynchronizationContext(new Context(_work));
        foreach (var action in _work.GetConsumingEnumerable())
            action();
    }

    private sealed class Context(BlockingCollection<Action> work) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state)
        {
            // Late continuations are dropped once the queue is closed.
            if (!work.IsAddingCompleted)
                work.Add(() => callback(state));
        }
    }
}
