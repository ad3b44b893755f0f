using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk;

/// <summary>
/// Connects the client with the game engine: it forwards log messages, and must be notified about frames, pauses and the end.
/// </summary>
public sealed class ZenkEngineBridge : ILogStream
{
    internal const string Tag = "Zenk";

    /// <summary>A minimised game may be stopped at any time, so it waits until the backend is notified, but not longer than this.</summary>
    private static readonly TimeSpan _longestWait = TimeSpan.FromSeconds(2);

    private readonly ConcurrentQueue<Exception> _exceptions = new();

    public ZenkEngineBridge()
    {
        Logger.Stream = this;
        Logger.LogDebug = false;
    }

    public void Debug(object message) => EngineLog.Info(message.ToString() ?? "", Tag);

    public void Error(object message) => EngineLog.Error(message.ToString() ?? "", Tag);

    public void Exception(Exception failure) => _exceptions.Enqueue(failure);

    /// <summary>Throws the oldest exception of a background thread, so that it is reported like any other.</summary>
    public void OnFrame()
    {
        if (_exceptions.TryDequeue(out var failure))
            ExceptionDispatchInfo.Throw(failure);
    }

    /// <summary>Changes the player's online state for their friends.</summary>
    public void OnApplicationPause(bool paused)
    {
        if (!ZenkPlayerApi.IsInitialized || !ZenkPlayerApi.Instance.IsConnectedAndReady)
            return;
        EngineLog.Info(paused ? "SetAwayStatus" : "SetOnlineStatus", Tag);
        var player = ZenkPlayerService.Instance!;
        try
        {
            if (!(paused ? player.SetAwayStatus() : player.SetOnlineStatus()).Wait(_longestWait))
                EngineLog.Info("The backend doesn't answer", Tag);
        }
        catch (AggregateException e) when (e.InnerException is ConnectionFailedException)
        {
            EngineLog.Info(e.ToString(), Tag);
        }
        catch (Exception e)
        {
            EngineLog.Error(e.ToString(), Tag);
        }
    }

    public void OnDestroy()
    {
        EngineLog.Info("Destroying Zenk SDK", Tag);
        ZenkPlayerApi.Destroy();
        ZenkMatchmakingApi.Destroy();
    }
}
