using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>
/// The bomb is planted. The state lasts until the bomb explodes, until the announcement of a defusal is over, or until nobody is left to
/// defuse it.
/// </summary>
/// <param name="defuseDelay">Seconds that the announcement of a defusal takes.</param>
public class BombPlantedState(float defuseDelay) : GameStateHandler
{
    public override byte Id => MatchStates.BombPlanted;

    public override void Bind(GameController match) { }

    protected override void OnEnter() => GameRpcHelper.Instance.ResetServerCallback();

    public override object? UpdateInterval => Wait.FrameEnd;

    public override bool IsFinished()
    {
        var bomb = BombManager.Instance;
        if (!bomb.Fuse.IsDetonated() && !bomb.Fuse.IsDefused)
            // The last player may have defused the bomb just before they died. Their message arrives before the echo.
            return PhotonNetwork.playerList.IsAllDead(Team.Ct) && GameRpcHelper.Instance.IsServerCallbackReceived();
        return !bomb.Fuse.IsDefused || PhotonNetwork.time - bomb.Fuse.GetDefuseEndTime() >= defuseDelay;
    }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}
