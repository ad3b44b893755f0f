using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// Counts the match for the player's statistics, and sends them to the backend when the match is over and when the player leaves. Players
/// without an account are not counted.
/// </summary>
public sealed class StatCollector : Component
{
    private const float RetrySeconds = 15;

    /// <summary>Seconds. Leaving the match does not wait longer for the backend. Unsent statistics are kept for the next time.</summary>
    private const float LongestWait = 5;

    private static readonly Log _log = Log.GetLogger(nameof(StatCollector));

    private Task[] _uploads = [];

    /// <summary>Some modes only count the match, not what the player does.</summary>
    protected override void OnCreated()
    {
        if (!ZenkPlayerApi.IsInitialized)
            return;
        var match = GameController.Instance;
        if (!match.IsGameTypeSet && match.CountsForStatistics)
            AddComponent<PlayerStatsCollector>();
        AddComponent<GameStatsCollector>();
        StartRoutine(KeepConnected());
        match.GameFinishedEvent.AddListener(OnGameFinished);
        match.GameExitEvent.AddListener(OnGameExit);
        if (GameManager.IsInGame)
            GameManager.Instance.AddExitRoutine(AwaitUploads());
    }

    /// <summary>Unsent statistics wait until the backend can be reached.</summary>
    private static IEnumerator KeepConnected()
    {
        while (true)
        {
            if (!ZenkPlayerApi.Instance.IsConnectedAndReady && !BackendLifeline.HasEnded)
            {
                _log.Debug("Trying reconnect to Zenk");
                var attempt = BackendLifeline.Reconnect();
                while (!attempt.IsCompleted)
                    yield return new WaitSeconds(1);
                if (attempt.Exception is { } failure)
                    _log.Debug(failure);
            }
            yield return new WaitSeconds(RetrySeconds);
        }
    }

    /// <summary>The experience of the match must not be lost if the game ends while the player looks at the results.</summary>
    private void OnGameFinished(GameFinishedInfo info)
    {
        if (ZenkPlayerApi.Instance.IsConnectedAndReady)
            AsyncDialogs.Forget(ZenkPlayerStatsService.Instance!.StoreStats());
    }

    private void OnGameExit(GameExitInfo info)
    {
        StopAllRoutines();
        if (ZenkPlayerApi.Instance.IsConnectedAndReady)
            _uploads = [ZenkPlayerStatsService.Instance!.StoreStats(), ZenkInventoryService.Instance!.UpdateChangedProperties()];
    }

    private IEnumerator AwaitUploads()
    {
        for (var end = Time.Now + LongestWait; Time.Now < end && !_uploads.All(upload => upload.IsCompleted); )
            yield return null;
        foreach (var upload in _uploads)
            if (upload.Exception is { } failure)
                _log.Warning(failure);
    }
}
