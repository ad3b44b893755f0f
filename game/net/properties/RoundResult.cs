namespace Korvanth.Vashmere.Match;

/// <summary>How a round has ended.</summary>
/// <param name="mvpPlayer">The best of it; none also when he has left.</param>
public sealed class RoundResult(Team team, PhotonPlayer? mvpPlayer, MvpReason mvpReason)
{
    public Team Team { get; } = team;
    public PhotonPlayer? MvpPlayer { get; } = mvpPlayer;
    public MvpReason MvpReason { get; } = mvpReason;
}
