namespace Korvanth.Vashmere.Main.Store;

/// <summary>
/// The number of rewarded videos in the current hour. The names of the fields are stored at the backend, so they can't change.
/// </summary>
public sealed class VideoAdsLimitState
{
    /// <summary>The start of the current hour, in seconds since 1970.</summary>
    public long Time;
    public int Count;
}
