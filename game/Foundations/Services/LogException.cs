using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;

namespace Korvanth.Vashmere2;

/// <summary>
/// Rethrows exceptions of other threads on the main thread, one per frame. Those still waiting when the scene ends are dropped.
/// </summary>
public sealed class LogException : Component
{
    private static readonly PerApp<LogException?> _instance = new();

    private readonly ConcurrentQueue<Exception> _exceptions = [];

    public static LogException Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(nameof(LogException)).AddComponent<LogException>();
            return _instance.Value!;
        }
    }

    public void Exception(Exception ex) => _exceptions.Enqueue(ex);

    protected override void OnFrame()
    {
        if (_exceptions.TryDequeue(out var ex))
            ExceptionDispatchInfo.Throw(ex);
    }

    protected override void OnDestroyed() => _instance.Value = null;
}
