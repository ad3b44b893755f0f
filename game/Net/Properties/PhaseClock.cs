using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Networking;

public static class PhaseClock
{
    private const double RecentSeconds = 5;

    /// <summary>Whether the match's current state has only just begun, so that it is not too late to announce it.</summary>
    public static bool StartedRecently => Math.Abs(PhotonNetwork.time - PhotonNetwork.room!.GetTime()) < RecentSeconds;
}
