namespace Korvanth.Vashmere.Match;

/// <summary>The result of a round.</summary>
/// <param name="mvpPlayer">The MVP of the round. Null if they have left.</param>
public sealed class RoundResult(Team team, PhotonPlayer? mvpPlayer, MvpReason mvpReason)
{
    public Team Team { get; } = team;
    public PhotonPlayer? MvpPlayer { get; } = mvpPlayer;
    public MvpReason MvpReason { get; } = mvpReason;
}
