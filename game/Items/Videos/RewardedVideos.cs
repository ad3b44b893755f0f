using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Replaces a video service on the desktop: the player waits a few seconds and then receives the reward.</summary>
internal sealed class RewardedVideos
{
    private const float Seconds = 5;

    public event Action? Opened;
    public event Action? Closed;
    public event Action? Rewarded;

    public bool IsAvailable => Device.HasRewardedVideo;

    public IEnumerator Show()
    {
        var screen = Dialogs.ShowProgress(Texts.Get("Store/Video"), Texts.Get("Store/VideoReward"));
        Opened?.Invoke();
        yield return new WaitSeconds(Seconds);
        screen.IfAlive()?.Hide();
        Rewarded?.Invoke();
        Closed?.Invoke();
    }
}
