/*
 * Turns match events into increments of the player's statistics, as totals for the mode and, for
 * shots, hits, kills and damage, also for each gun. On creation it listens only for the start and
 * the exit of the game; the start brings the mode and registers the other listeners. It keeps no
 * counts itself: they go into the shared statistics object, which StatCollector has stored.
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

    /// <summary>
    /// Read anew at each event, so leaving during the warm-up does not count as a game played.
    /// </summary>
    private bool IsCounting => !_match.IsCurrentStateIdBelow14;

    protected override void OnCreated()
    {
        _match = GameController.Instance;
        _match.GameInitEvent.AddListener(OnGameInit);
        _match.GameExitEvent.AddListener(_ =>
        {
            if (IsCounting)
                _stats.IncrementGamesPlayed(_mode);
        });
    }

    /// <summary>
    /// The other listeners wait until here because each increment needs the mode.
    /// </summary>
    private void OnGameInit(GameInitInfo info)
    {
        _mode = info.GameMode;
        HitManager.Instance.AddListener(this);
        _match.PlayerAssistEvent.AddListener(OnAssist);
        _match.PlayerKilledEvent.AddListener(OnKill);
        _match.PlayerWasKilledEvent.AddListener(OnDeath);
        WeaponManager.Instance.ShootEvent.AddListener(OnShoot);
    }

    protected override void OnDestroyed()
    {
        if (WeaponManager.HasInstance)
            WeaponManager.Instance.ShootEvent.RemoveListener(OnShoot);
    }

    private void OnShoot(WeaponController weapon) =>
        PhotonNetworkExtension.Safe(() =>
        {
            if (!Counts(weapon.Parameters))
                return;
            _stats.IncrementShots(_mode);
            _stats.IncrementGunShots(_mode, weapon.Parameters.Id);
        });

    /// <summary>
    /// A kill with a headshot raises four counters: kills and headshots, each for the mode and for
    /// the gun.
    /// </summary>
    private void OnKill(HitEvent hit)
    {
        if (!Counts(hit.Weapon))
            return;
        _stats.IncrementKills(_mode);
        _stats.IncrementGunKills(_mode, hit.Weapon.Id);
        if (!hit.Headshot)
            return;
        _stats.IncrementHeadshots(_mode);
        _stats.IncrementGunHeadshots(_mode, hit.Weapon.Id);
    }

    private void OnAssist(HitEvent hit)
    {
        if (Counts(hit.Weapon))
            _stats.IncrementAssists(_mode);
    }

    /// <summary>
    /// Unlike kills and assists, a death counts whatever weapon caused it.
    /// </summary>
    private void OnDeath(HitEvent hit)
    {
        if (IsCounting)
            _stats.IncrementDeaths(_mode);
    }

    /// <summary>
    /// Hits of other shooters are dropped first. A counted hit with 30 damage adds 1 hit and 30
    /// damage, both to the mode and to the gun.
    /// </summary>
    public void OnHitEvent(HitEvent hit)
    {
        if (!hit.Shooter.IsLocal)
            return;
        PhotonNetworkExtension.Safe(() =>
        {
            if (!Counts(hit.Weapon))
                return;
            _stats.IncrementHits(_mode);
            _stats.IncrementGunHits(_mode, hit.Weapon.Id);
            _stats.AddDamage(_mode, hit.Damage);
            _stats.AddGunDamage(_mode, hit.Weapon.Id, hit.Damage);
        });
    }

    public void OnSuicideEvent(PhotonPlayer player) { }

    /// <summary>
    /// Only guns count, so other weapons add no shots, hits, kills or assists.
    /// </summary>
    private bool Counts(WeaponParameters weapon) => weapon is GunParameters && IsCounting;
}
