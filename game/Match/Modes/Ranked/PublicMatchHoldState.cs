namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>A ranked match waits until the room's server starts it, which happens when all players are there.</summary>
public sealed class PublicMatchHoldState(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;

    public override byte Id => MatchStates.StartHold;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) => _match = match;

    protected override void OnEnter()
    {
        _match.PlayerControls.AddInputBlocker(this);
        _match.PlayerControls.AddDropBlocker(this);
    }

    public override void Update() { }

    public override bool IsFinished() => false;

    protected override void OnExit()
    {
        PhotonNetwork.FetchServerTimestamp();
        _match.PlayerControls.RemoveInputBlocker(this);
        _match.PlayerControls.RemoveDropBlocker(this);
    }
}

/// <summary>Half-time of a public match. It waits until the room's server has moved all players to the other team.</summary>
public sealed class TeamSwapWaitState : GameStateHandler
{
    private static readonly WaitSeconds _interval = new(0.1f);

    public override byte Id => MatchStates.SwapHold;
    public override object? UpdateInterval => _interval;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
