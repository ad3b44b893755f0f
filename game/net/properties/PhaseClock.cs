using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Networking;

public static class PhaseClock
{
    private const double RecentSeconds = 5;

    /// <summary>The current match state has just begun, so that its announcement still makes sense.</summary>
    public static bool StartedRecently => Math.Abs(PhotonNetwork.time - PhotonNetwork.room!.GetTime()) < RecentSeconds;
}
