namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>A ranked match is decided. This state waits until the room's server has rated it.</summary>
public sealed class MatchEndRequestState(double seconds) : TimedMatchPhase(seconds)
{
    public override byte Id => MatchStates.EndRequest;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
