using Korvanth.Vashmere.Analytics;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Shows rewarded videos, one at a time. The listener gives the reward.</summary>
public sealed class VideoAdsManager : Singleton<VideoAdsManager>
{
    private const string ConsentKey = "ads_gdpr_consent";
    private const int Consent = 1;

    private static readonly Log _log = Log.GetLogger(nameof(VideoAdsManager));

    private readonly RewardedVideos _videos = new();
    private IVideoAdsListener? _listener;
    private bool _isShowing;
    private string _placement = "";

    public bool IsAvailable { get; private set; }

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _videos.Opened += () => _listener?.OnAdOpened();
        _videos.Closed += OnClosed;
        _videos.Rewarded += OnRewarded;
        IsAvailable = _videos.IsAvailable;
    }

    /// <summary>True if the player has agreed to personalised videos.</summary>
    public static bool HasConsent() => LocalStore.GetInt(ConsentKey, 0) == Consent;

    public static void SetConsent(int value)
    {
        LocalStore.SetInt(ConsentKey, value);
        LocalStore.Flush();
    }

    /// <summary>Sets the screen that receives the events. There can be only one at a time.</summary>
    public void SetListener(IVideoAdsListener? listener) => _listener = listener;

    /// <param name="placement">The purpose of the video, for the analytics.</param>
    public void Show(string placement)
    {
        if (_isShowing)
            return;
        (_isShowing, _placement) = (true, placement);
        AnalyticsManager.AdsClicked(placement);
        _log.Info("Rewarded video for " + placement);
        StartRoutine(_videos.Show());
    }

    private void OnClosed()
    {
        _isShowing = false;
        _listener?.OnAdClosed();
    }

    private void OnRewarded()
    {
        _isShowing = false;
        AnalyticsManager.AdsRewarded(_placement);
        _listener?.OnAdRewarded();
    }
}
