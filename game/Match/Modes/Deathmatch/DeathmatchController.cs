using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Deathmatch;

/// <summary>
/// Two teams without rounds. Players who die respawn after some seconds, every kill is a point for the killer and their team, and the match
/// ends when time is up. Other modes derive from it and override the methods at the end.
/// </summary>
public class DeathmatchController : RoundlessController
{
    /// <summary>The length of the match in seconds.</summary>
    [Field]
    private float _deathMatchDuration;

    /// <summary>How long players can buy weapons after a spawn, in seconds.</summary>
    [Field]
    private float _weaponBuyDuration;

    /// <summary>How long players are protected after a spawn, in seconds. Moving or firing ends the protection.</summary>
    [Field]
    private float _untouchableDuration;

    [Field]
    private WeaponId _trDefaultPistolId = WeaponId.G22;

    [Field]
    private WeaponId _ctDefaultPistolId = WeaponId.USP;

    /// <summary>The sounds of kills.</summary>
    [Field]
    private DeathmatchSoundEvents _deathmatchSoundEvents = new();

    private WeaponId? _chosenPrimary;

    /// <summary>The last pistol that the player has bought.</summary>
    protected WeaponId? ChosenPistol { get; set; }
    protected float DeathMatchDuration => _deathMatchDuration;

    protected override void InitManagers()
    {
        base.InitManagers();
        WeaponManager.Instance.infiniteReserveAmmo = true;
    }

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        LoadSoundEvent(_deathmatchSoundEvents.KillSound);
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        ShowScores();
        if (Shop != null)
            WeaponBuyHud.Instance!.SetTimeLeftTitle(Texts.Get("TeamDeathMatch/WeaponBuyTitle"));
    }

    /// <summary>Shows the scores at the top of the screen. The clock is added when the match begins.</summary>
    protected virtual void ShowScores()
    {
        Display.TeamGameStatsView.Show();
        Display.TeamGameStatsView.ShowRoundTime(false);
    }

    public override void OnGameInit()
    {
        base.OnGameInit();
        Display.ShowTeamScores();
    }

    protected override void OnTeamScoreChanged(Team team) => Display.ShowTeamScores();

    protected override void OnTeamChanged()
    {
        (_chosenPrimary, ChosenPistol) = (null, null);
        base.OnTeamChanged();
    }

    protected override void ConfigureSpawner(PlayerSpawner spawner) =>
        (spawner.UntouchableSeconds, spawner.ActingEndsUntouchable) = (_untouchableDuration, true);

    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        GivePistol();
        GivePrimary();
        Shop?.StartWeaponBuyTime(PhotonNetwork.time, _weaponBuyDuration);
    }

    protected override void OnLocalPlayerKilled(HitEvent hit)
    {
        base.OnLocalPlayerKilled(hit);
        if (CurrentStateId == Playing)
        {
            AddKillScore(hit);
            AddTeamKill(hit);
        }
        PlayKillSound(hit);
    }

    protected override void OnRemotePlayerKilled(HitEvent hit)
    {
        base.OnRemotePlayerKilled(hit);
        AddTeamKill(hit);
    }

    protected override void OnLocalPlayerAssist(HitEvent hit)
    {
        base.OnLocalPlayerAssist(hit);
        AddAssistScore();
    }

    protected override WeaponShop? CreateShop()
    {
        var shop = new WeaponShop(this);
        shop.WeaponTaken += Remember;
        return shop;
    }

    /// <summary>Remembers a bought weapon, so that the player gets it again in every life.</summary>
    private void Remember(WeaponParameters weapon)
    {
        if (weapon.Id.GetSlot() == 1)
            _chosenPrimary = weapon.Id;
        else if (weapon.Id.GetSlot() == 2)
            ChosenPistol = weapon.Id;
    }

    public override bool IsWeaponDropSupported => false;

    protected virtual void GivePistol() => SetPlayerWeapon(GetPistolWeaponId());

    protected virtual void GivePrimary() => SetPlayerWeapon(GetPrimaryWeaponId());

    protected virtual WeaponId GetPistolWeaponId() => ChosenPistol ?? (GetLocalTeam() == Team.Tr ? _trDefaultPistolId : _ctDefaultPistolId);

    /// <summary>Returns the player's main weapon. It is random in the first life and kept afterwards.</summary>
    protected virtual WeaponId GetPrimaryWeaponId() => _chosenPrimary ??= DrawPrimary();

    protected static WeaponId DrawPrimary() =>
        WeaponManager.Instance.GetRandomGunId(GunType.Heavy, GunType.Rifles, GunType.SniperRifles, GunType.Smg, GunType.Shotgun);

    protected override IGameStateHandler CreatePlayState() => new TimedMatchRunningPhase(_deathMatchDuration);

    protected virtual void AddKillScore(HitEvent hit) => GetLocalPlayer().AddScore(1);

    protected virtual void AddAssistScore() { }

    protected virtual void AddTeamKill(HitEvent hit)
    {
        if (CurrentStateId == Playing)
            TeamPoints.Add(hit.Shooter.GetTeam(), 1);
    }

    protected virtual void PlayKillSound(HitEvent hit) => PlaySoundEvent(_deathmatchSoundEvents.KillSound);
}

public sealed class DeathmatchSoundEvents
{
    /// <summary>The sound when the player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    public string KillSound => _killSound;
}
