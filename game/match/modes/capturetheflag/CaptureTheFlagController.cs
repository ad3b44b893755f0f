using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Deathmatch about two flags: only a flag that is brought home is a point for the team.</summary>
public sealed class CaptureTheFlagController : DeathmatchController
{
    /// <summary>What is played when a flag moves.</summary>
    [Field]
    private FlagSoundEvents _flagSoundEvents = new();

    /// <summary>Points for the player's own score.</summary>
    [Field]
    private int _captureScore = 10;

    /// <summary>Points for bringing the own flag back.</summary>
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
        // A flag may still come home while the winners are shown.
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

/// <summary>The fight for the flags, which stand at their bases from its first moment on.</summary>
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
