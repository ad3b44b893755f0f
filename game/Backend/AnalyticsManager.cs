using Korvanth.Zenk.Analytics;

namespace Korvanth.Vashmere.Analytics;

/// <summary>Counts how the game is used. Errors are logged here and never reach the caller.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    private const float LongSession = 900;

    private static readonly Log _log = Log.GetLogger(nameof(AnalyticsManager));

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        After(LongSession, InGameOver15Minutes);
    }

    /// <param name="place">The screen that has offered the video.</param>
    public static void AdsClicked(string place) => SendEvent("video_ads_clicked", place);

    /// <inheritdoc cref="AdsClicked"/>
    public static void AdsRewarded(string place) => SendEvent("video_ads_rewarded", place);

    public static void GameFinished(bool finished) => SendEvent("game_finished", finished.ToString());

    public static void InGameOver15Minutes() => SendEvent("in_game_over_15_minutes", "");

    /// <param name="currency">The code of the currency, such as "EUR".</param>
    public static void InAppSuccess(string productId, string category, decimal price, string currency) =>
        SendEvent("in_app_success", FormattableString.Invariant($"{category}:{productId}:{price:0.00} {currency}"));

    private static void SendEvent(string name, string detail)
    {
        if (!HasInstance)
            return;
        try
        {
            ZenkAnalytics.Instance?.SendEventInc(name, detail, 1);
        }
        catch (Exception failure)
        {
            _log.Error(failure);
        }
    }
}
