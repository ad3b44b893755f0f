using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Networking;

public static class PhaseClock
{
    private const double RecentSeconds = 5;

    /// <summary>The present state of the match has only just begun, so its announcement still makes sense.</summary>
    public static bool StartedRecently => Math.Abs(PhotonNetwork.time - PhotonNetwork.room!.GetTime()) < RecentSeconds;
}
