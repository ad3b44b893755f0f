/*
 * Follows planted bombs from the plant to the survivors of the blast, and counts grenades by
 * weapon and team. Watch is polled frame by frame and works as a small state machine on _isPlanted
 * and _settledAt, while the hit and grenade listeners add what happens between the polls. Watch
 * also resets the flag that OnHitEvent uses, which ties the count of hit defusers to the plant.
 * Print turns the totals into text.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Counts what happens around planted bombs, and which grenades are thrown.</summary>
internal sealed class Explosives : IHitEventListener, IGrenadeDetonationListener
{
    /// <summary>A gun of this price, in dollars, is worth saving.</summary>
    private const int RiflePrice = 1000;

    private readonly Dictionary<(WeaponId, Team), int> _carried = [];
    private readonly Dictionary<(WeaponId, Team), int> _thrown = [];
    private int _planted,
        _exploded,
        _killed,
        _escaped,
        _saved,
        _underFire;
    private bool _isPlanted,
        _isDefuserHit;

    /// <summary>When the explosion has hurt everybody whom it reached. 0 before it.</summary>
    private double _settledAt;

    /// <summary>Called in every frame, with the client of any player as the current one.</summary>
    public void Watch(byte state, double now)
    {
        if (!BombManager.IsNetworkReady || state is not (RoundPlaying or BombPlanted or RoundEnd) || !BombManager.Instance.IsPlanted())
        {
            // Forgetting the plant here lets the next bomb count as a new one. If it happens
            // within the second after an explosion, the survivors of that explosion are not
            // counted.
            _isPlanted = false;
            return;
        }
        if (!_isPlanted)
        {
            (_isPlanted, _isDefuserHit, _settledAt) = (true, false, 0);
            _planted++;
        }
        // _settledAt goes from 0 to one second after the explosion and then to MaxValue. An
        // explosion seen at 100 s sets 101, the first frame at 101 s or later counts the living,
        // and MaxValue keeps later frames from counting them again.
        if (_settledAt == 0 && BombManager.Instance.Fuse.IsDetonated())
        {
            (_exploded, _settledAt) = (_exploded + 1, now + 1);
            foreach (var player in Living)
                Tally.Journal(
                    $"explodes {player.Team} {Vector3.Distance(player.Transform.Position, BombManager.Instance.GetBombPosition()):0} m away, {player.Owner!.GetHealth()} health"
                );
        }
        if (_settledAt == 0 || now < _settledAt)
            return;
        _settledAt = double.MaxValue;
        foreach (var player in Living)
        {
            _escaped++;
            if (player.Team == Team.Ct && player.Weaponry.GetBestWeapon().Parameters.Cost >= RiflePrice)
                _saved++;
        }
    }

    private static IEnumerable<PlayerController> Living =>
        PlayerManager.Instance.Players.Where(player => player is { IsInstantiated: true, IsDead: false });

    /// <summary>Grenades are created anew in every round.</summary>
    public void ListenToGrenades()
    {
        if (GrenadeManager.IsNetworkReady)
            GrenadeManager.Instance.AddDetonationListener(this);
    }

    public void Carry(WeaponId grenade, Team team) => Count(_carried, (grenade, team));

    private static void Count(Dictionary<(WeaponId, Team), int> counts, (WeaponId, Team) key) =>
        counts[key] = counts.GetValueOrDefault(key) + 1;

    public void Print(TextWriter output)
    {
        if (_planted > 0)
            output.WriteLine(
                $"{_planted} bombs planted, {_exploded} exploded: {_killed} died of it, {_escaped} lived on; guards saved {_saved} rifles, "
                    + $"{_underFire} were hit while they defused"
            );
        // Tuples compare by weapon first and then by team. The lines come from _carried, so a
        // grenade that was thrown but not counted as carried gets none.
        foreach (var (grenade, count) in _carried.OrderBy(carried => carried.Key))
            output.WriteLine($"  {grenade.Item1} of {grenade.Item2}: {count} carried, {_thrown.GetValueOrDefault(grenade)} thrown");
    }

    void IHitEventListener.OnHitEvent(HitEvent hit)
    {
        var victim = PlayerManager.Instance.GetPlayerByActorId(hit.Victim.actorID);
        if (hit.Weapon.Id == WeaponId.Bomb && hit.Victim.IsDead())
        {
            _killed++;
            Tally.Journal($"died of the bomb, {hit.Victim.GetTeam()}");
        }
        // At most one hit counts per planted bomb, because Watch clears the flag at a new plant. A
        // victim who is not found is null, does not match the pattern and ends here too.
        if (_isDefuserHit || victim is not { Weaponry.Kit: DefuseKitController { IsInProgress: true } })
            return;
        _isDefuserHit = true;
        _underFire++;
    }

    void IHitEventListener.OnSuicideEvent(PhotonPlayer player) { }

    /// <summary>
    /// A throw counts when the grenade detonates, and under Team.None if its thrower is unknown.
    /// </summary>
    void IGrenadeDetonationListener.OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation) =>
        Count(_thrown, (detonation.weaponId, detonation.thrower?.GetTeam() ?? Team.None));
}
