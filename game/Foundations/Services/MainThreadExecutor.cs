using System.Collections.Concurrent;

namespace Korvanth.Vashmere.Core2;

/// <summary>Runs work from any thread on the main thread. The main thread must read the instance once before other threads can.</summary>
public sealed class MainThreadExecutor : LazySingleton<MainThreadExecutor>
{
    private readonly ConcurrentQueue<Action?> _pendingActions = [];

    public void Enqueue(Action? action) => _pendingActions.Enqueue(action);

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    /// <summary>Work that is queued by other work runs in the same frame. After an exception, the rest waits for the next frame.</summary>
    protected override void OnFrame()
    {
        while (_pendingActions.TryDequeue(out var action))
            action?.Invoke();
    }
}
