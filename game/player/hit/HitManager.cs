using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Turns hits into lost health and armour. Every client receives the same hits in the same order and computes the damage itself, so all
/// clients agree. Afterwards listeners are notified.
/// </summary>
public sealed class HitManager : LazySingleton<HitManager>
{
    private readonly HashSet<IHitEventListener> _listeners = [];
    private bool _isInitialized;

    /// <summary>Raised when the local player has hit a target that is no player. True if it was destroyed.</summary>
    public event Action<bool>? DummyHit;

    /// <summary>Players can hurt their own team.</summary>
    public bool FriendlyFire { get; private set; }

    /// <summary>Called once for each match.</summary>
    public void Initialize(bool friendlyFire)
    {
        if (_isInitialized)
            throw new InvalidOperationException("HitManager already initialized");
        (FriendlyFire, _isInitialized) = (friendlyFire, true);
    }

    public void AddListener(IHitEventListener listener) => _listeners.Add(listener);

    public void RemoveListener(IHitEventListener listener) => _listeners.Remove(listener);

    public void RaiseDummyHit(bool isKill) => DummyHit?.Invoke(isKill);

    public bool CanDamage(PhotonPlayer shooter, PhotonPlayer victim) => FriendlyFire || !AreTeammates(shooter, victim);

    public bool AreTeammates(PhotonPlayer a, PhotonPlayer b) => a.GetTeam() == b.GetTeam();

    /// <param name="time">When the hit was sent, on the room's clock.</param>
    /// <param name="onHit">Called before the listeners, and only for valid hits.</param>
    public void ApplyHit(PhotonPlayer shooter, PhotonPlayer victim, double time, NetworkMessage hitData, Action<HitEvent> onHit)
    {
        ArgumentNullException.ThrowIfNull(shooter);
        ArgumentNullException.ThrowIfNull(victim);
        ArgumentNullException.ThrowIfNull(hitData);
        ArgumentNullException.ThrowIfNull(onHit);
        // Grenades still do damage after their thrower has died.
        if (!hitData.weaponId.IsGrenade() && shooter.IsDead() || !CanTake(shooter, victim, time))
            return;
        // A message with an unknown weapon fails here, before anything changes.
        var hit = CreateHitEvent(shooter, victim, hitData, damage: 0, time);
        hit = hit with { Damage = TakeHealth(victim, time, hitData) };
        onHit(hit);
        Notify(listener => listener.OnHitEvent(hit));
    }

    /// <summary>Applies a hit from before the local player joined. The shooter may have left. Listeners are not notified.</summary>
    public void ReplayHit(PhotonPlayer? shooter, PhotonPlayer victim, double time, NetworkMessage hitData)
    {
        if (CanTake(shooter, victim, time))
            TakeHealth(victim, time, hitData);
    }

    private bool CanTake(PhotonPlayer? shooter, PhotonPlayer victim, double time) =>
        !victim.IsDead() && !victim.IsUntouchable(time) && (shooter == null || shooter == victim || CanDamage(shooter, victim));

    private static int TakeHealth(PhotonPlayer victim, double time, NetworkMessage hitData)
    {
        var (total, armor, hasHelmet) = (0L, victim.GetArmor(), victim.HasHelmet());
        foreach (var hit in hitData.hits!)
        {
            hit.damage = hit.damage == int.MinValue ? int.MaxValue : Math.Abs(hit.damage);
            total += hit.damage;
            if (BipedMap.IsLegBone(hit.bone) || BipedMap.IsHeadBone(hit.bone) && !hasHelmet)
                continue;
            // Armour loses as much as it stops, and cannot stop more than it has.
            var absorbed = Math.Min(armor, (int)((100f - hit.armorPenetration) * hit.damage / 100f));
            total -= absorbed;
            armor -= absorbed;
        }
        victim.SetHealth((int)Math.Max(victim.GetHealth() - total, int.MinValue));
        victim.SetArmor(armor);
        if (victim.IsDead())
            victim.SetDeathTime(time);
        return (int)Math.Min(total, int.MaxValue);
    }

    public HitEvent CreateHitEvent(PhotonPlayer shooter, PhotonPlayer victim, NetworkMessage hitData, int damage, double time) =>
        new(
            shooter,
            victim,
            damage,
            WeaponManager.Instance.GetParameters(hitData.weaponId),
            InventoryManager.Instance.IsSkin((int)hitData.skinId) ? InventoryManager.Instance.GetSkinDefinition((int)hitData.skinId) : null,
            hitData.playerId,
            hitData.hits!.Any(hit => BipedMap.IsHeadBone(hit.bone)),
            hitData.hits!.Any(hit => hit.penetrated),
            time,
            hitData
        );

    /// <summary>The player has killed themselves.</summary>
    public void Suicide(PhotonPlayer player)
    {
        player.SetHealth(0);
        player.SetArmor(0);
        Notify(listener => listener.OnSuicideEvent(player));
    }

    private void Notify(Action<IHitEventListener> tell)
    {
        // The list may change while listeners are notified.
        foreach (var listener in _listeners.ToArray())
            PhotonNetworkExtension.Safe(() => tell(listener));
    }
}
