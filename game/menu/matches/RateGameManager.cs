using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Profile;
using Korvanth.Zenk.RateGame;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>
/// Remembers good moments while the player plays, and may ask them to rate the game when they next come to the page on which they start
/// a match. It lives as long as the process, because the good moments come in matches.
/// </summary>
public sealed class RateGameManager : Singleton<RateGameManager>
{
    public const int Coins = 101;

    private const float SecondsBeforeAsking = 0.5f;

    private static readonly Log _log = Log.GetLogger(typeof(RateGameManager));

    private readonly List<RateTrigger> _triggers = [];

    public static void EnsureCreated()
    {
        if (!HasInstance)
            Create();
    }

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        if (IsRatingSuppressed)
            return;
        var gamesPlayed = ZenkPlayerStatsService.Instance!.Stats!.GetGamesPlayed();
        foreach (var context in ZenkRateGameService.Instance!.GetRateContexts())
            if (Read(context) is { } configuration && gamesPlayed >= configuration.MinPlayGamesForNew)
                if (RateTrigger.Create(context.Id, configuration) is { } trigger)
                    _triggers.Add(trigger);
    }

    private static RateGameContextConfiguration? Read(ZenkRateContext context)
    {
        try
        {
            return Json.Read<RateGameContextConfiguration>(context.Data);
        }
        catch (Exception failure)
        {
            _log.Error(failure);
            return null;
        }
    }

    /// <summary>The player has rated the game, wants to be asked later, or never.</summary>
    private static bool IsRatingSuppressed
    {
        get
        {
            var service = ZenkRateGameService.Instance!;
            return service.IsRated
                || (service.IsAskLater && TimeUtils.GetUnixTimeMilliseconds() < service.GetLastRateGame()!.TimestampAskLater)
                || service.IsDontAskLater;
        }
    }

    /// <summary>Each good moment gives one chance to ask, and it is gone after that.</summary>
    public void OnPlayTabNavigated()
    {
        if (IsRatingSuppressed || _triggers.Count == 0)
            return;
        var fired = _triggers.FindAll(trigger => trigger.Fired);
        if (fired.Count > 0 && fired[Rand.Range(0, fired.Count)] is var trigger && trigger.Configuration.Probability >= Rand.Range(0, 100))
            StartRoutine(Ask(trigger.ContextId, TimeUtils.GetUnixTimeMilliseconds() + trigger.Configuration.AskLaterInterval));
        foreach (var one in _triggers)
            one.Fired = false;
    }

    private static IEnumerator Ask(string contextId, long askLaterTimestamp)
    {
        yield return new WaitSeconds(SecondsBeforeAsking);
        if (MatchmakingController.Instance.IsRunning || RankedMatchmakingController.Instance.IsBusy)
            yield break;
        var service = ZenkRateGameService.Instance!;
        if (service.GetReward()?.GetCurrencyAmount(Coins) is { } reward && RateGameDialog.Instance != null)
            RateGameDialog.Instance.Open(contextId, askLaterTimestamp, (int)reward.Value, service.IsAskLater);
    }
}
