using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Applies hits to the players' health and armour. Every client gets the same hits in the same order, so all of them compute the
/// same result without further messages. Then it informs the listeners.
/// </summary>
public sealed class HitManager : LazySingleton<HitManager>
{
    private readonly HashSet<IHitEventListener> _listeners = [];
    private bool _isInitialized;

    /// <summary>Raised when the local player has hit a dummy. The argument says whether it was killed.</summary>
    public event Action<bool>? DummyHit;

    /// <summary>Whether teammates can be damaged.</summary>
    public bool FriendlyFire { get; private set; }

    /// <summary>Whether firing ends the protection after a spawn. The player's own client says so before it sends a hit.</summary>
    public bool FiringEndsProtection { get; set; }

    /// <summary>Call this once for each match.</summary>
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

    /// <summary>Returns false if the hit does not count.</summary>
    /// <param name="time">When it was sent, by the room's clock.</param>
    /// <param name="onHit">Called before the listeners, and only if the hit is valid.</param>
    public bool ApplyHit(PhotonPlayer shooter, PhotonPlayer victim, double time, NetworkMessage hitData, Action<HitEvent> onHit)
    {
        ArgumentNullException.ThrowIfNull(shooter);
        ArgumentNullException.ThrowIfNull(victim);
        ArgumentNullException.ThrowIfNull(hitData);
        ArgumentNullException.ThrowIfNull(onHit);
        // A grenade still does damage after its thrower has died.
        if (!hitData.weaponId.IsGrenade() && !CanFire(shooter, time) || !CanTake(shooter, victim, time))
            return false;
        // Ignore messages with a weapon that does not exist.
        if (WeaponManager.Instance.FindParameters(hitData.weaponId) == null)
            return false;
        var hit = CreateHitEvent(shooter, victim, hitData, damage: 0, time);
        hit = hit with { Damage = TakeHealth(victim, time, hitData) };
        onHit(hit);
        Notify(listener => listener.OnHitEvent(hit));
        return true;
    }

    /// <summary>
    /// Applies a hit from before the local player joined. The room only keeps hits that have counted, and the shooter may have died, left or
    /// changed the team since. Listeners are not notified.
    /// </summary>
    public void ReplayHit(PhotonPlayer victim, double time, NetworkMessage hitData)
    {
        if (!victim.IsDead() && !victim.IsUntouchable(time))
            TakeHealth(victim, time, hitData);
    }

    private bool CanFire(PhotonPlayer shooter, double time) => !shooter.IsDead() && !(FiringEndsProtection && shooter.IsUntouchable(time));

    private bool CanTake(PhotonPlayer shooter, PhotonPlayer victim, double time) =>
        !victim.IsDead() && !victim.IsUntouchable(time) && (shooter == victim || CanDamage(shooter, victim));

    private static int TakeHealth(PhotonPlayer victim, double time, NetworkMessage hitData)
    {
        var (total, armor, hasHelmet) = (0L, victim.GetArmor(), victim.HasHelmet());
        foreach (var hit in hitData.hits!)
        {
            hit.damage = hit.damage == int.MinValue ? int.MaxValue : Math.Abs(hit.damage);
            total += hit.damage;
            if (BipedMap.IsLegBone(hit.bone) || BipedMap.IsHeadBone(hit.bone) && !hasHelmet)
                continue;
            // Armour is reduced by the damage that it absorbs. It cannot absorb more than is left of it.
            var absorbed = Math.Min(armor, hit.GetAbsorbedDamage());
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

    /// <summary>Handles the suicide of a player.</summary>
    public void Suicide(PhotonPlayer player)
    {
        player.SetHealth(0);
        player.SetArmor(0);
        Notify(listener => listener.OnSuicideEvent(player));
    }

    private void Notify(Action<IHitEventListener> tell)
    {
        // Use a copy, because listeners may add or remove others.
        foreach (var listener in _listeners.ToArray())
            PhotonNetworkExtension.Safe(() => tell(listener));
    }
}
