namespace Korvanth.Vashmere.Main.Store;

/// <summary>Hears how it goes with the videos that the player watches for a reward.</summary>
public interface IVideoAdsListener
{
    void OnAdOpened();

    void OnAdRewarded();

    /// <summary>The video has ended, or could not be shown.</summary>
    void OnAdClosed();

    void OnAdAvailable();

    void OnAdUnavailable();
}
