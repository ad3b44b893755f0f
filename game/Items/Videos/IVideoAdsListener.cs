namespace Korvanth.Vashmere.Main.Store;

/// <summary>Receives the events of rewarded videos.</summary>
public interface IVideoAdsListener
{
    void OnAdOpened();

    void OnAdRewarded();

    /// <summary>Called when the video has ended or could not be shown.</summary>
    void OnAdClosed();

    void OnAdAvailable();

    void OnAdUnavailable();
}
