/*
 * Turns the events of a match into integer stats of the local player. OnGameInit stores the mode,
 * which is part of the keys, and only then subscribes to shots, hits, kills, assists and deaths.
 * Their handlers go through CountGun or Count, which drop everything while the state id is below
 * 14, and end in Add, which raises the stored value.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Match;

/// <summary>Counts the player's shots, hits and kills with each gun. It ignores the warm-up.</summary>
public sealed class PlayerStatsCollector : Component, IHitEventListener
{
    private readonly ZenkPlayerStats _stats = ZenkPlayerStatsService.Instance!.Stats!;
    private GameController _match = null!;
    private string _mode = "";

    protected override void OnCreated()
    {
        _match = GameController.Instance;
        _match.GameInitEvent.AddListener(OnGameInit);
        _match.GameExitEvent.AddListener(_ => Count("games_played"));
    }

    private void OnGameInit(GameInitInfo info)
    {
        _mode = info.GameMode;
        HitManager.Instance.AddListener(this);
        // Assists are kept per mode only, without a key for the gun.
        _match.PlayerAssistEvent.AddListener(hit => CountGun(hit.Weapon, "assists", ofGun: false));
        _match.PlayerKilledEvent.AddListener(OnKill);
        _match.PlayerWasKilledEvent.AddListener(_ => Count("deaths"));
        WeaponManager.Instance.ShootEvent.AddListener(OnShoot);
    }

    protected override void OnDestroyed()
    {
        // The manager may be destroyed before this component when a scene ends, so it is asked for
        // only while it exists.
        if (WeaponManager.HasInstance)
            WeaponManager.Instance.ShootEvent.RemoveListener(OnShoot);
    }

    private void OnShoot(WeaponController weapon) => PhotonNetworkExtension.Safe(() => CountGun(weapon.Parameters, "shots"));

    private void OnKill(HitEvent hit)
    {
        CountGun(hit.Weapon, "kills");
        if (hit.Headshot)
            CountGun(hit.Weapon, "headshots");
    }

    public void OnHitEvent(HitEvent hit)
    {
        // Hits by other players are reported here too and must not count for the local one.
        if (!hit.Shooter.IsLocal)
            return;
        PhotonNetworkExtension.Safe(() =>
        {
            CountGun(hit.Weapon, "hits");
            // A hit for 27 raises "hits" by 1 and "damage" by 27, both for the mode and for the
            // gun.
            CountGun(hit.Weapon, "damage", hit.Damage);
        });
    }

    public void OnSuicideEvent(PhotonPlayer player) { }

    /// <summary>
    /// Anything that is not a gun is left out entirely, so a kill with it does not appear in the
    /// mode's kills either.
    /// </summary>
    private void CountGun(WeaponParameters weapon, string what, int amount = 1, bool ofGun = true)
    {
        if (weapon is not GunParameters)
            return;
        Count(what, amount);
        if (ofGun && !_match.IsCurrentStateIdBelow14)
            Add(PlayerStatsExtensions.GetGunKey(what, _mode, weapon.Id), amount);
    }

    private void Count(string what, int amount = 1)
    {
        if (!_match.IsCurrentStateIdBelow14)
            Add(PlayerStatsExtensions.GetModeKey(what, _mode), amount);
    }

    private void Add(string name, int amount) => _stats.SetIntStat(name, _stats.GetIntStat(name) + amount);
}
