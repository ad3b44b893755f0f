using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Watches the dropped weapons near the local player. Players pick up what they have room for by walking over it. A weapon that would
/// replace another one is offered: the one whose marker they look at, or else the nearest.
/// </summary>
public sealed class WeaponPickupController : Controller
{
    /// <summary>The distance at which players can pick up a weapon, in metres.</summary>
    private const float PickupReach = 1;

    private WeaponryController _weaponry = null!;
    private WeaponDropController? _nearbyDrop;
    private readonly Predicate<WeaponId> _canPickUp;

    /// <summary>The dropped weapon that the player looks at.</summary>
    public WeaponDropController? MarkedDrop { get; private set; }
    public bool HasMarkedDrop => MarkedDrop != null;
    public bool HasNearbyDrop => _nearbyDrop != null;
    public WeaponParameters? NearbyDropParameters => _nearbyDrop != null ? _nearbyDrop.WeaponParameters : null;

    public WeaponPickupController() => _canPickUp = weapon => CanPickUp(weapon) && WeaponDropManager.Instance.TakeRule(weapon);

    public override void Setup()
    {
        base.Setup();
        _weaponry = this.GetRequireComponent<WeaponryController>();
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        if (IsMine && WeaponDropManager.IsNetworkReady)
            WeaponDropManager.Instance.Player = _weaponry;
    }

    public override void OnReleased()
    {
        if (WeaponDropManager.IsNetworkReady)
            WeaponDropManager.Instance.RemovePlayer(_weaponry);
        (MarkedDrop, _nearbyDrop) = (null, null);
        base.OnReleased();
    }

    /// <summary>Players can carry one grenade of each kind.</summary>
    public bool CanPickUp(WeaponId weaponId) => !weaponId.IsGrenade() || !_weaponry.HasWeapon(weaponId);

    public override void Tick()
    {
        if (!WeaponDropManager.IsNetworkReady)
            return;
        var drops = WeaponDropManager.Instance;
        if (drops.Player != _weaponry || drops.IsBusy)
            return;
        (MarkedDrop, _nearbyDrop) = (null, null);
        MarkedDrop = drops.FindMarked(_canPickUp);
        FindNearby(drops);
    }

    private void FindNearby(WeaponDropManager drops)
    {
        var nearest = PickupReach;
        foreach (var drop in drops.Drops)
        {
            var distance = Vector3.Distance(CachedTransform.Position, drop.CachedTransform.Position);
            if (distance >= PickupReach || !drops.TakeRule(drop.WeaponId))
                continue;
            if (!_weaponry.IsSlotEmpty(drop.Slot))
            {
                if (distance < nearest && CanPickUp(drop.WeaponId))
                    (nearest, _nearbyDrop) = (distance, drop);
            }
            else if (!drop.IsRecentlyDropped)
            {
                drops.Take(drop.DropId);
                return;
            }
        }
    }

    /// <summary>Picks up the weapon that the player looks at, or else the nearest one.</summary>
    public void TakeOffered()
    {
        var drop = HasMarkedDrop ? MarkedDrop : _nearbyDrop;
        (MarkedDrop, _nearbyDrop) = (null, null);
        if (drop != null && !WeaponDropManager.Instance.IsBusy)
            WeaponDropManager.Instance.Take(drop.DropId);
    }
}
