namespace Korvanth.Vashmere.Match;

/// <summary>How a round has ended.</summary>
/// <param name="mvpPlayer">The best of it; none also when he has left.</param>
/// <param name="mvpCode">What he is honoured for.</param>
public sealed class RoundResult(Team team, PhotonPlayer? mvpPlayer, byte mvpCode)
{
    public Team Team { get; } = team;
    public PhotonPlayer? MvpPlayer { get; } = mvpPlayer;
    public byte MvpCode { get; } = mvpCode;
}
