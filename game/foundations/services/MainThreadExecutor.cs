using System.Collections.Concurrent;

namespace Korvanth.Vashmere.Core2;

/// <summary>Runs actions of other threads on the main thread. The main thread must use it first, before other threads do.</summary>
public sealed class MainThreadExecutor : LazySingleton<MainThreadExecutor>
{
    private readonly ConcurrentQueue<Action?> _pendingActions = [];

    public void Enqueue(Action? action) => _pendingActions.Enqueue(action);

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    /// <summary>Also runs actions that are added meanwhile. After an exception the rest waits for the next frame.</summary>
    protected override void OnFrame()
    {
        while (_pendingActions.TryDequeue(out var action))
            action?.Invoke();
    }
}
