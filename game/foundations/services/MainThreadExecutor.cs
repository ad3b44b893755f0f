using System.Collections.Concurrent;

namespace Korvanth.Vashmere.Core2;

/// <summary>Takes work from any thread and does it on the main one. The main thread must have asked for it once before others do.</summary>
public sealed class MainThreadExecutor : LazySingleton<MainThreadExecutor>
{
    private readonly ConcurrentQueue<Action?> _pendingActions = [];

    public void Enqueue(Action? action) => _pendingActions.Enqueue(action);

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    /// <summary>What the work itself queues is done in the same frame. A failure leaves the rest for the next.</summary>
    protected override void OnFrame()
    {
        while (_pendingActions.TryDequeue(out var action))
            action?.Invoke();
    }
}
