/*
 * Wires a button to a rewarded video and writes the video's events to the log, each under a fixed
 * name.
 */
using Korvanth.Vashmere.Main.Store;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows a rewarded video and logs all its events.</summary>
public sealed class VideoAdsTesting : Component
{
    [Field]
    private Button _button = null!;

    private readonly RewardedVideos _videos = new();

    protected override void OnCreated()
    {
        EngineLog.Info("init");
        // Subscribed before the button can start a video, so no event of the first one is missed.
        _videos.Opened += () => EngineLog.Info("RewardedVideoAdOpenedEvent");
        _videos.Closed += () => EngineLog.Info("RewardedVideoAdClosedEvent");
        _videos.Rewarded += () => EngineLog.Info("RewardedVideoAdRewardedEvent");
        _button.Clicked += () =>
        {
            EngineLog.Info("Show");
            StartRoutine(_videos.Show());
        };
    }

    /// <summary>
    /// Reads the availability once at the start; later changes are not logged.
    /// </summary>
    protected override void OnStarted() => EngineLog.Info($"RewardedVideoAvailabilityChangedEvent {_videos.IsAvailable}");
}
