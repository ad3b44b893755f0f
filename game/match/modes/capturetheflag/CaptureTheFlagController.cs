using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Capture the flag. Only captured flags are points for the team.</summary>
public sealed class CaptureTheFlagController : DeathmatchController
{
    /// <summary>The sounds of the flags.</summary>
    [Field]
    private FlagSoundEvents _flagSoundEvents = new();

    /// <summary>The points for the player who captures a flag.</summary>
    [Field]
    private int _captureScore = 10;

    /// <summary>The points for the player who returns their own flag.</summary>
    [Field]
    private int _returnScore = 3;

    protected override Type[] GetPlayerComponentTypes() => [.. base.GetPlayerComponentTypes(), typeof(PlayerFlagController)];

    protected override IGameStateHandler CreatePlayState() => new CaptureTheFlagMatchState(DeathMatchDuration);

    protected override void InitHudViews()
    {
        base.InitHudViews();
        Display.AddComponent(GameHud.GetComponentInChildren<FlagStateView>(inactive: true)!);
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
        if (PhotonNetwork.isMasterClient)
            PhotonNetwork.room!.AddTeamScore(TeamUtils.GetOpposite(flagTeam), 1);
        if (player.IsLocal)
            player.AddScore(_captureScore);
        PlaySoundEvent(GetLocalTeam() == flagTeam ? _flagSoundEvents.CrowedEvent : _flagSoundEvents.FlagScoredEvent);
    }

    private void OnFlagReturned(Team flagTeam, PhotonPlayer player)
    {
        if (player.IsLocal && CurrentState is CaptureTheFlagMatchState)
            player.AddScore(_returnScore);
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
