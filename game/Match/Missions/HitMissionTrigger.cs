/*
 * Reports the damage of each hit by the local player on someone else that meets the whole
 * condition. It listens to HitManager from construction until DisableTrigger, and remembers who
 * last killed the local player for the revenge test.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the local player's hits and kills.</summary>
public sealed class HitMissionTrigger : GameMissionTrigger<HitCondition>, IHitEventListener
{
    /// <summary>
    /// Null until another player first kills the local one, so no victim counts as revenge before
    /// that. It isn't cleared by a revenge, only replaced by the next killer.
    /// </summary>
    private PhotonPlayer? _lastKiller;

    public HitMissionTrigger(GameMission gameMission, HitCondition condition, Action<GameMission, int> handler)
        : base(gameMission, condition, handler) => HitManager.Instance.AddListener(this);

    public override void DisableTrigger() => HitManager.Instance.RemoveListener(this);

    public void OnHitEvent(HitEvent hit)
    {
        // Damage to oneself passes neither this test nor the next one.
        if (hit.Shooter.IsLocal && !hit.Victim.IsLocal && CheckTrigger(hit))
            Handle(hit.Damage);
        if (!hit.Shooter.IsLocal && hit.Victim.IsLocal && hit.Victim.IsDead())
            _lastKiller = hit.Shooter;
    }

    public void OnSuicideEvent(PhotonPlayer player) { }

    private bool CheckTrigger(HitEvent hit)
    {
        // The distance runs from origin to impact of the first bullet only, even if the hit data
        // holds more.
        var bullet = hit.HitData.GetFirst();
        return Condition.IsKilled.Accepts(hit.Victim.IsDead())
            && Condition.Weapon.Accepts(hit.Weapon.Id)
            && IsOwnerRight(hit)
            && Condition.Damage.Accepts(hit.Damage)
            && Condition.Distance.Accepts(Vector3.Distance(bullet.origin, bullet.point))
            && Condition.IsHeadShot.Accepts(hit.Headshot)
            && Condition.IsPenetrated.Accepts(hit.Penetrated)
            && Condition.IsRevenge.Accepts(hit.Victim == _lastKiller)
            && PlayerManager.Instance.GetPlayerByActorId(hit.Victim.actorID) is { } enemy
            && IsWeaponRight(enemy)
            && IsEnemyRight(enemy);
    }

    /// <summary>
    /// If player 3 shoots player 5 with a weapon owned by 5, both Victim and Stranger accept it. If
    /// player 7 owns it, only Stranger does.
    /// </summary>
    private bool IsOwnerRight(HitEvent hit) =>
        !Condition.WeaponOwner.Enabled
        || Condition.WeaponOwner.Owner switch
        {
            WeaponOwner.Victim => hit.WeaponOwnerId == hit.Victim.actorID,
            WeaponOwner.Stranger => hit.WeaponOwnerId != hit.Shooter.actorID,
            _ => true,
        };

    private bool IsWeaponRight(PlayerController enemy)
    {
        var wanted = Condition.EnemyWeapon;
        if (!wanted.Enabled)
            return true;
        // IsInHands limits the test to the weapon the enemy holds, and empty hands fail. Otherwise
        // one matching weapon among those carried is enough.
        return wanted.IsInHands
            ? enemy.Weaponry.CurrentWeapon != null && wanted.Accepts(enemy.Weaponry.CurrentWeapon.WeaponId)
            : enemy.Weaponry.GetWeapons().Any(weapon => wanted.Accepts(weapon.WeaponId));
    }

    private bool IsEnemyRight(PlayerController enemy) =>
        Condition.EnemyCondition.State.Accepts(enemy.Movement.CurrentStateId())
        && Condition.EnemyCondition.Health.Accepts(enemy.Health)
        && Condition.EnemyCondition.Armor.Accepts(enemy.Armor);
}
