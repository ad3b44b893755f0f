namespace Korvanth.Vashmere.Main.Store;

/// <summary>How many videos have been rewarded lately. It is stored under these names.</summary>
public sealed class VideoAdsLimitState
{
    /// <summary>When the present span of time began, in seconds since 1970.</summary>
    public long Time { get; set; }
    public int Count { get; set; }
}
