using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk;

/// <summary>
/// Between the client and whatever runs the game: log lines go out through it, and it must hear of every frame, of pauses and of the end.
/// </summary>
public sealed class ZenkEngineBridge : ILogStream
{
    internal const string Tag = "Zenk";

    /// <summary>A paused or minimised game may be stopped at any moment, so it waits until the backend knows; a silent backend isn't worth more.</summary>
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

    /// <summary>Raises the oldest failure of a background thread, so that it is reported like any other of this frame.</summary>
    public void OnFrame()
    {
        if (_exceptions.TryDequeue(out var failure))
            ExceptionDispatchInfo.Throw(failure);
    }

    /// <summary>Lets the friends see that the player has put the game aside or come back.</summary>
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
