/*
 * Does nothing in Bind or Update; on exit it fetches the server timestamp, before the ranked route
 * goes on to LevelUp.
 */
namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The room's server has rated everybody.</summary>
public class RankAssignmentPhase(double seconds) : TimedMatchPhase(seconds)
{
    public override byte Id => MatchStates.RankAssignment;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) { }

    public override void Update() { }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
