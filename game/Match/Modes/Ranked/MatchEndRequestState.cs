namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The end of a ranked match. It waits until the room's server has processed the result and requests the next state.</summary>
public sealed class MatchEndRequestState(double seconds) : TimedMatchPhase(seconds)
{
    public override byte Id => MatchStates.EndRequest;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
