using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;

namespace Korvanth.Vashmere.Common;

/// <summary>
/// Throws exceptions of other threads on the main thread, one per frame. It also writes lines with any tag; a class that writes under its own
/// name uses its <see cref="Core.Log"/>.
/// </summary>
public sealed class Log2 : Component
{
    private static readonly PerApp<Log2?> _instance = new();

    private readonly ConcurrentQueue<Exception> _exceptions = [];

    /// <summary>Check this before you build an expensive message.</summary>
    public static bool IsEnabled => EngineLog.Enabled;

    /// <summary>The main thread must read this once before other threads can.</summary>
    public static Log2 Instance
    {
        get
        {
            if (_instance.Value == null)
            {
                _instance.Value = new SceneObject(nameof(Log2)).AddComponent<Log2>();
                _instance.Value.SceneObject.KeepAcrossScenes();
            }
            return _instance.Value!;
        }
    }

    /// <param name="tag">Usually the name of the class that logs.</param>
    public static void Log(string tag, object? message) => Instance.WriteLog(tag, message);

    public static void Exception(Exception ex) => Instance._exceptions.Enqueue(ex);

    public void WriteLog(string tag, object? message)
    {
        if (IsEnabled)
            EngineLog.Info($"{tag}: {message}");
    }

    public void WriteWarning(string tag, object? message)
    {
        if (IsEnabled)
            EngineLog.Warning($"{tag}: {message}");
    }

    public void WriteError(string tag, object? message, EngineObject? context)
    {
        if (IsEnabled)
            EngineLog.Error($"{tag}: {message}", context);
    }

    protected override void OnFrame()
    {
        if (_exceptions.TryDequeue(out var ex))
            ExceptionDispatchInfo.Throw(ex);
    }

    protected override void OnDestroyed() => _instance.Value = null;
}
