using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Profile;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.RateGame;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>
/// Asks the player to rate the game after something good has happened, such as a victory. It asks when they next open the play page.
/// It lives through matches, because most of these events happen there.
/// </summary>
public sealed class RateGameManager : Singleton<RateGameManager>
{
    public const int Coins = CurrencyIds.Coins;

    private const float SecondsBeforeAsking = 0.5f;

    private static readonly Log _log = Log.GetLogger(nameof(RateGameManager));

    private readonly List<RateTrigger> _triggers = [];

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

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var trigger in _triggers)
            trigger.Dispose();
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

    /// <summary>True if the player has rated the game already, or does not want to be asked now.</summary>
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

    /// <summary>Asks the player if one of the events has happened since the last visit. Each event counts only once.</summary>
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
