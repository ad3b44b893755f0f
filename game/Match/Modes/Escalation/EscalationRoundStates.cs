using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>The start of a round. The master client has chosen the site, where the bomb will lie.</summary>
/// <param name="setupSeconds">Seconds that the guards wait longer.</param>
public sealed class EscalationRoundStartingState(double seconds, double setupSeconds) : RoundStartingState(seconds, isRanked: false)
{
    private EscalationGameController _match = null!;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _match = (EscalationGameController)match;
    }

    protected override void InitBombedID(Hashtable published) => BombSiteProperty.Set(published, (BombSiteType)Rand.Range(0, 2));

    protected override bool IsBomberInitialized() => true;

    public override void Enter()
    {
        base.Enter();
        _match.SetCollidersActive(true);
    }

    /// <summary>Seconds until the player may move.</summary>
    public override double GetRemainingTime() => base.GetRemainingTime() + (_match.GetLocalTeam() == Team.Ct ? setupSeconds : 0);
}

/// <summary>The fight. It lasts until the bomb has exploded or is defused, or nobody is left to defuse it.</summary>
public sealed class EscalationRoundRunningState(float defuseDelay) : BombPlantedState(defuseDelay)
{
    private EscalationGameController _match = null!;

    public override byte Id => MatchStates.RoundPlaying;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _match = (EscalationGameController)match;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        _match.SetCollidersActive(false);
        _match.FinishLoadoutChoice();
        _match.ShowBombTask();
    }
}

/// <summary>The bomb is planted. The raiders prepare to defend it, and the guards wait.</summary>
public sealed class EscalationSetupState(double seconds) : TimedMatchPhase(seconds)
{
    private const double TickSeconds = 5;

    private EscalationGameController _match = null!;
    private TeamGameStatsView _stats = null!;

    public override byte Id => MatchStates.BombPlanted;

    public override void Bind(GameController match) =>
        (_match, _stats) = ((EscalationGameController)match, match.GameHud.GetView<TeamGameStatsView>());

    public override Hashtable Init()
    {
        var bomb = BombManager.Instance;
        bomb.PlantBomb(bomb.GetBombSite(BombSiteProperty.Get(PhotonNetwork.room!)).GetRandomPoint(), yaw: 0);
        return base.Init();
    }

    protected override void OnEnter()
    {
        if (_match.GetLocalTeam() == Team.Ct)
            _match.PlayerControls.AddInputBlocker(this);
    }

    /// <summary>Only players who wait need the clock.</summary>
    public override void Update()
    {
        if (_match.GetLocalTeam() == Team.Tr)
            return;
        _stats.SetTime(GetRemainingTime());
        if (GetRemainingTime() <= TickSeconds)
            PlayTickSound();
    }

    protected override void OnExit()
    {
        _match.SetCollidersActive(false);
        _match.PlayerControls.RemoveInputBlocker(this);
        PhotonNetwork.FetchServerTimestamp();
    }
}

/// <summary>The guards win the round only by defusing the bomb.</summary>
public sealed class EscalationRoundEndState(double seconds) : DefuseRoundEndPhase(seconds)
{
    protected override RoundResult Decide() =>
        BombManager.Instance.Fuse.IsDefused
            ? new RoundResult(Team.Ct, BombManager.Instance.Fuse.Defuser, MvpReason.DefusingBomb)
            : WonByEliminations(Team.Tr);
}
