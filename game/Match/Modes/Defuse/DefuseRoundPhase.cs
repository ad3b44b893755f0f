using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>A round. It lasts until the bomb is planted, a team is dead or the time is up.</summary>
public class DefuseRoundPhase(double seconds) : TimedMatchPhase(seconds)
{
    private TeamGameStatsView _stats = null!;

    public override byte Id => MatchStates.RoundPlaying;

    public override void Bind(GameController match) => _stats = match.GameHud.GetView<TeamGameStatsView>();

    protected override void OnEnter()
    {
        GameRpcHelper.Instance.ResetServerCallback();
        _stats.ShowRoundTime(true);
        _stats.SetTimeCritical(false);
        _stats.Refresh();
    }

    public override void Update()
    {
        base.Update();
        _stats.SetTime(GetRemainingTime());
    }

    protected override void OnTenSecondsLeft() => _stats.SetTimeCritical(true);

    public override bool IsFinished()
    {
        if (!BombManager.IsNetworkReady)
            return false;
        if (BombManager.Instance.IsPlanted())
            return true;
        var players = PhotonNetwork.playerList;
        var isOver = players.IsAllDead(Team.Ct) || players.IsAllDead(Team.Tr) || base.IsFinished();
        // Wait for the echo, because a bomb may have been planted in time and the message is still on its way.
        return isOver && GameRpcHelper.Instance.IsServerCallbackReceived();
    }

    protected override void OnExit() => PhotonNetwork.FetchServerTimestamp();
}

/// <summary>A round of a ranked match. Nothing from before the first round counts.</summary>
public sealed class RankedDefuseRoundPhase(double seconds) : DefuseRoundPhase(seconds)
{
    private GameController _match = null!;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _match = match;
    }

    protected override void OnEnter()
    {
        var (player, isFirst) = (_match.GetLocalPlayer(), PhotonNetwork.room!.GetRound() == 1);
        if (isFirst)
        {
            player.ResetKills();
            player.ResetAssists();
            player.ResetDeaths();
            player.ResetScore();
        }
        player.ResetRoundAssists();
        player.ResetRoundKills();
        base.OnEnter();
        if (isFirst)
            _match.GameHud.GetView<MatchStateView>().ShowMatchStarted();
    }
}
