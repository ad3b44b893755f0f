/*
 * Connects log lines to the events of one RewardedVideos object and starts its Show routine on
 * each click. The handlers are attached in OnCreated, before the button can start a video, so no
 * event of a video shown here is missed.
 */
using Korvanth.Vashmere.Main.Store;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows a rewarded video and logs all its events.</summary>
public sealed class VideoAdsTesting : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(VideoAdsTesting));

    [Field]
    private Button _button = null!;

    private readonly RewardedVideos _videos = new();

    protected override void OnCreated()
    {
        _log.Info("init");
        _videos.Opened += () => _log.Info("RewardedVideoAdOpenedEvent");
        _videos.Closed += () => _log.Info("RewardedVideoAdClosedEvent");
        _videos.Rewarded += () => _log.Info("RewardedVideoAdRewardedEvent");
        _button.Clicked += () =>
        {
            _log.Info("Show");
            StartRoutine(_videos.Show());
        };
    }

    /// <summary>
    /// Reads the availability once, at the start; later changes are not logged.
    /// </summary>
    protected override void OnStarted() => _log.Info($"RewardedVideoAvailabilityChangedEvent {_videos.IsAvailable}");
}
