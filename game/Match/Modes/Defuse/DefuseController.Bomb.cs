using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The bomb in this mode: who gets it, and what players see and hear of it.</summary>
public partial class DefuseController : IBombListener
{
    [Field]
    private DefuseBombDrawer _radarBombDrawer = null!;

    [Field]
    private DefusePlantedBombDrawer _plantedBombDrawer = null!;

    [Field]
    private Sprite _bombSiteASprite = null!;

    [Field]
    private Sprite _bombSiteBSprite = null!;

    /// <summary>The least seconds between two announcements about the bomb.</summary>
    [Field]
    private float _bombAlertInteval;

    private float _lastAlertTime;

    public BombParameters BombParameters { get; private set; } = null!;
    public DefuseKitParameters DefuseKitParameters { get; private set; } = null!;

    /// <summary>Blinks on the radar.</summary>
    protected DefusePlantedBombDrawer PlantedBombDrawer => _plantedBombDrawer;

    protected override void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        base.RegisterNetworkObjects(pool);
        // The bomb can be planted while this client still loads.
        pool.RegisterSingleton<BombManager>().PlantRule = CanPlant;
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        yield return BombManager.Spawn();
        OnBombManagerReady();
    }

    public override void RecreateRoundManagers()
    {
        base.RecreateRoundManagers();
        BombManager.Instance.Respawn();
    }

    private void OnBombManagerReady()
    {
        BombManager.Instance.SetListener(this);
        var radar = Display.RadarView;
        foreach (var site in BombManager.Instance.BombSites)
            radar.AddMarker(site.CachedTransform.Position, site.Type == BombSiteType.A ? _bombSiteASprite : _bombSiteBSprite, Color.White);
    }

    /// <summary>Players cannot plant the bomb before they may move. In the warm-up there is no round yet.</summary>
    protected virtual bool CanPlant(PhotonPlayer? planter, double time)
    {
        var room = PhotonNetwork.room!;
        return planter != null && (room.GetRound() == 0 || time - room.GetRoundStartTime() >= _roundStartingTime);
    }

    protected override void OnWeaponDropManagerReady()
    {
        base.OnWeaponDropManagerReady();
        WeaponDropManager.Instance.TakeRule = CanTakeDroppedItem;
    }

    protected override void OnRadarManagerReady()
    {
        base.OnRadarManagerReady();
        RadarManager.Instance.AddWeaponDrawer(_radarBombDrawer);
        RadarManager.Instance.AddObjectDrawer(_plantedBombDrawer);
    }

    /// <summary>Guards cannot pick up the bomb.</summary>
    private bool CanTakeDroppedItem(WeaponId weaponId) => weaponId != WeaponId.Bomb || GetLocalTeam() != Team.Ct;

    /// <summary>For the scoreboard: the player has the bomb or a defuse kit.</summary>
    private Sprite? GetStatisticsIcon(PhotonPlayer player)
    {
        if (player.GetTeam() == Team.Tr)
            return BombManager.IsNetworkReady && BombManager.Instance.Carrier.IsBomber(player) ? BombParameters.Sprites.Icon : null;
        var body = Player.PlayerManager.Instance.GetPlayerByActorId(player.actorID);
        return body != null && body.Weaponry.Kit is { WeaponId: WeaponId.DefuseKit } ? DefuseKitParameters.Sprites.Icon : null;
    }

    /// <summary>The master client has picked a raider. That player's own client claims the bomb.</summary>
    private void GiveBombToBomber()
    {
        var isBomber = BomberProperty.Get(PhotonNetwork.room!) == GetLocalPlayer().actorID;
        if (GetLocalTeam() != Team.Tr || CurrentStateId != RoundStarting || !isBomber || BombManager.Instance.Carrier.IsBomberInitialized())
            return;
        BombManager.Instance.Carrier.SetInitBomberIsMe();
        Display.AlertView.Show(Texts.Get("Alert/YouHaveBomb"), Texts.Get("Alert/HowToPlant"));
    }

    protected virtual void GiveCtDefuseItem()
    {
        if (GetLocalTeam() == Team.Ct)
            SetPlayerWeapon(WeaponId.DefuseKit);
    }

    /// <summary>Only a bomb that was planted before the end of the round counts.</summary>
    public virtual bool IsBombPlanted()
    {
        var bomb = BombManager.Instance;
        return bomb.IsPlanted() && bomb.PlantTimestamp - PhotonNetwork.room!.GetRoundStartTime() < _roundRunningTime + _roundStartingTime;
    }

    public virtual void OnPlantOutsideSite()
    {
        if (MayAlert())
            Display.AlertView.Show(Texts.Get("Alert/BombArea"));
    }

    public virtual void OnPlantStarted()
    {
        if (MayAlert())
            PlaySoundEvent(_defuseSoundEvents.PlantingTheBomb);
    }

    public virtual void OnLocalDefuseStarted()
    {
        if (MayAlert())
            PlaySoundEvent(_defuseSoundEvents.DefusingTheBomb);
    }

    private bool MayAlert()
    {
        if (Time.Now - _lastAlertTime <= _bombAlertInteval)
            return false;
        _lastAlertTime = Time.Now;
        return true;
    }

    public virtual void OnBombPlanted(PhotonPlayer? planter, float duration)
    {
        if (IsBombPlanted())
        {
            Display.AlertView.Show(TextUtils.Format(Texts.Get("Alert/BombHasBeenPlanted"), duration), GetBombTask());
            PlaySoundEvent(_defuseSoundEvents.BombHasBeenPlanted);
        }
        RewardPlant(planter);
    }

    /// <summary>What the player's team has to do in a round.</summary>
    public virtual string GetTask() =>
        GetLocalTeam() switch
        {
            Team.Ct => Texts.Get("Defuse/GuardsTask"),
            Team.Tr => Texts.Get("Defuse/RaidersTask"),
            _ => "",
        };

    /// <summary>What the player has to do when the bomb is planted. Dead players read what the others do.</summary>
    protected static string GetBombTask() =>
        PhotonNetwork.player.IsDead() ? Texts.Get("Defuse/OthersBombTask")
        : PhotonNetwork.player.GetTeam() == Team.Tr ? Texts.Get("Defuse/RaidersBombTask")
        : TextUtils.Format(Texts.Get("Defuse/GuardsBombTask"), Keys.NameOf(GameKey.Use));

    /// <summary>The sign in place of the clock and the radar blink with every beep. After the round, the clock counts for the next one.</summary>
    public virtual void OnBombBeep()
    {
        if (CurrentStateId < MatchStates.RoundEnd)
        {
            if (FindPlantedSite() is { } site)
                Display.TeamGameStatsView.SetBombSite(site.Type.ToString());
            Display.TeamGameStatsView.ShowBombTime(false);
            Display.TeamGameStatsView.ShowBombTime(true);
        }
        _plantedBombDrawer.RestartAnimation();
    }

    public virtual void OnBombExploded(PhotonPlayer? planter)
    {
        if (planter is { IsLocal: true })
            planter.AddScore(_bombExplodesPoints);
    }

    public virtual void OnBombDefused(PhotonPlayer? defuser, float timeLeft)
    {
        if (defuser is { IsLocal: true })
            RewardDefuse(defuser);
        Display.TeamGameStatsView.SetBombDefused();
        PlaySoundEvent(_defuseSoundEvents.BombHasBeenDefused);
    }

    /// <summary>Looks at the bomb from above if there is nobody to watch.</summary>
    public override void OnSpectatorHudAction()
    {
        if (!BombManager.IsNetworkReady || !BombManager.Instance.IsPlanted())
            return;
        if (FindPlantedSite() is not { } site)
            return;
        MainCamera.Transform.Position = site.Bounds.Max;
        MainCamera.Transform.LookAt(BombManager.Instance.GetBombPosition());
    }

    private static BombSite? FindPlantedSite()
    {
        var bomb = BombManager.Instance.GetBombPosition();
        return Array.Find(BombManager.Instance.BombSites, site => site.Contains(bomb));
    }
}
