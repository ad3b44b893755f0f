using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Capture the flag. Only captured flags are points for the team.</summary>
public sealed class CaptureTheFlagController : DeathmatchController
{
    /// <summary>The distance to the sign's place, in metres, at which it disappears.</summary>
    private const float SignHideDistance = 6;

    /// <summary>The colour of the sign that shows the way to the flag and home.</summary>
    [Field]
    private Color _signColor;

    /// <summary>The sounds of the flags.</summary>
    [Field]
    private FlagSoundEvents _flagSoundEvents = new();

    /// <summary>The points for the player who captures a flag.</summary>
    [Field]
    private int _captureScore = 10;

    /// <summary>The points for the player who returns their own flag.</summary>
    [Field]
    private int _returnScore = 3;

    private WaypointTrigger _sign = null!;

    protected override Type[] GetPlayerComponentTypes() => [.. base.GetPlayerComponentTypes(), typeof(PlayerFlagController)];

    protected override IGameStateHandler CreatePlayState() => new CaptureTheFlagMatchState(DeathMatchDuration);

    protected override void InitHudViews()
    {
        base.InitHudViews();
        Display.AddComponent(GameHud.GetComponentInChildren<FlagStateView>(inactive: true)!);
        _sign = WaypointTrigger.Create(_signColor, SignHideDistance);
    }

    protected override void OnMatchUpdate()
    {
        base.OnMatchUpdate();
        if (FindGoal() is { } goal)
        {
            _sign.Text = Texts.Get(goal.Term);
            _sign.SetPosition(goal.Place);
        }
        else
            _sign.Hide();
    }

    /// <summary>The way home with the enemy's flag, otherwise the way to it. Null while a teammate carries it.</summary>
    private (Vector3 Place, string Term)? FindGoal()
    {
        if (
            CurrentState is not CaptureTheFlagMatchState
            || FlagManager.Instance is not { LocalCarrier: { } player } flags
            || player == null
        )
            return null;
        var enemy = TeamUtils.GetOpposite(player.Team);
        return flags.IsCarryingEnemyFlag(player) ? (flags.GetBase(player.Team), "CaptureTheFlag/Home")
            : flags.GetFlagState(enemy).CanBePickedUp() ? (flags.GetFlagPosition(enemy), "CaptureTheFlag/EnemyFlag")
            : null;
    }

    protected override void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        base.RegisterNetworkObjects(pool);
        pool.RegisterSingleton<FlagManager>();
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        yield return FlagManager.Spawn();
        FlagManager.Instance.FlagCaptured += OnFlagCaptured;
        FlagManager.Instance.FlagReturned += OnFlagReturned;
    }

    protected override void AddTeamKill(HitEvent hit) { }

    private void OnFlagCaptured(Team flagTeam, PhotonPlayer player)
    {
        // A flag may still be captured while the winners are shown.
        if (CurrentState is not CaptureTheFlagMatchState)
            return;
        TeamPoints.Add(TeamUtils.GetOpposite(flagTeam), 1);
        if (player.IsLocal)
            player.AddScore(_captureScore);
        Display.AlertView.Show(
            TextUtils.Format(Texts.Get("CaptureTheFlag/Captured"), TextUtils.CleanText(player.NickName)),
            Texts.Get(flagTeam == Team.Tr ? "CaptureTheFlag/GuardsScore" : "CaptureTheFlag/RaidersScore")
        );
        PlaySoundEvent(GetLocalTeam() == flagTeam ? _flagSoundEvents.CrowedEvent : _flagSoundEvents.FlagScoredEvent);
    }

    private void OnFlagReturned(Team flagTeam, PhotonPlayer player)
    {
        if (CurrentState is not CaptureTheFlagMatchState)
            return;
        if (player.IsLocal)
            player.AddScore(_returnScore);
        Display.AlertView.Show(
            TextUtils.Format(Texts.Get("CaptureTheFlag/Returned"), TextUtils.CleanText(player.NickName)),
            Texts.Get(flagTeam == Team.Ct ? "CaptureTheFlag/GuardsFlagIsHome" : "CaptureTheFlag/RaidersFlagIsHome")
        );
    }
}

/// <summary>The match. The flags appear at their bases when it begins.</summary>
public sealed class CaptureTheFlagMatchState(double seconds) : TimedMatchRunningPhase(seconds)
{
    public override Hashtable Init()
    {
        FlagManager.Instance.SendInitSpawn();
        return base.Init();
    }

    public override void Exit()
    {
        base.Exit();
        FlagManager.Instance.Music.Finish();
    }
}
