/*
 * Describes the carried weapons in a snapshot, and makes a player's weapons match a given one.
 * ApplySnapshot sets the time, then ApplySlots lets Carry create and release weapons before it
 * settles which one is in hand, and ApplyKit does the same for the kit. All of it works on the
 * slots, current weapon and kit that the input path also changes.
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

// What the player's own client tells about the weapons, and how others show it.
public sealed partial class WeaponryController
{
    /// <summary>
    /// Slots that were taken before Carry and that no entry has named yet. It is a copy, because
    /// removing weapons while enumerating the live keys would throw.
    /// </summary>
    private readonly List<byte> _stale = [];

    public WeaponrySnapshot GetSnapshot()
    {
        var snapshot = new WeaponrySnapshot { Time = LocalTime, CurrentSlot = CurrentSlot };
        foreach (var weapon in _slots.Weapons)
            snapshot.Entries.Add(
                new WeaponEntry
                {
                    Slot = weapon.Slot,
                    WeaponId = weapon.WeaponId,
                    SkinId = weapon.SkinId,
                    OwnerId = weapon.OwnerId,
                }
            );
        if (CurrentWeapon != null)
            (snapshot.WeaponState, snapshot.WeaponType) = (CurrentWeapon.CreateSnapshot(), CurrentWeapon.GetWeaponType());
        if (Kit != null)
            (snapshot.KitState, snapshot.KitType, snapshot.KitId) = (Kit.CreateSnapshot(), Kit.GetWeaponType(), Kit.WeaponId);
        return snapshot;
    }

    public void ApplySnapshot(WeaponrySnapshot snapshot)
    {
        LocalTime = snapshot.Time;
        // Ignore snapshots that don't contain the current weapon.
        if (snapshot.CurrentEntry == null)
            return;
        ApplySlots(snapshot);
        ApplyKit(snapshot);
    }

    private void ApplySlots(WeaponrySnapshot snapshot)
    {
        // Nearly every snapshot repeats the one before.
        if (
            snapshot.CurrentSlot == CurrentSlot
            && CurrentWeapon is { HoldState: WeaponHoldState.Primary }
            && _slots.HasOnly(snapshot.Entries)
        )
        {
            CurrentWeapon.ApplySnapshot(snapshot.WeaponState!);
            return;
        }
        // This must come before the lookup below, which throws for an empty slot. Carry fills the
        // slot of each entry, and ApplySnapshot has checked that the current slot is among them.
        var changed = Carry(snapshot.Entries);
        CurrentWeapon = _slots[snapshot.CurrentSlot];
        CurrentSlot = snapshot.CurrentSlot;
        // A thrown grenade leaves its slot when another weapon is taken in hand.
        while (FindHeldBeside(CurrentWeapon) is { } weapon)
        {
            // The search starts again after each weapon, since a slot that empties during an
            // enumeration would break it.
            weapon.PutAway();
            changed = true;
        }
        if (CurrentWeapon.HoldState != WeaponHoldState.Primary)
        {
            // LocalTime already holds the snapshot's time here, so the weapon is taken out on that
            // clock.
            CurrentWeapon.TakeOut(LocalTime);
            NotifyWeaponTaken(CurrentWeapon);
            changed = true;
        }
        CurrentWeapon.ApplySnapshot(snapshot.WeaponState!);
        if (changed)
            SetWeaponsVisible(_areVisible);
    }

    private WeaponController? FindHeldBeside(WeaponController current)
    {
        foreach (var weapon in _slots.Weapons)
            if (weapon != current && weapon.HoldState != WeaponHoldState.Secondary)
                return weapon;
        return null;
    }

    /// <summary>
    /// Returns whether a weapon was created or removed. With slots 1, 2 and 3 taken and entries for
    /// 1 with another skin and for 3 unchanged, it replaces 1, keeps 3 and releases 2, which is
    /// left in the stale list.
    /// </summary>
    private bool Carry(List<WeaponEntry> entries)
    {
        var changed = false;
        _stale.Clear();
        _stale.AddRange(_slots.Taken);
        foreach (var entry in entries)
        {
            _stale.Remove(entry.Slot);
            if (_slots.Has(entry))
                continue;
            // Does nothing for an empty slot. Otherwise it releases the old weapon, which the
            // assignment below would merely overwrite.
            RemoveSlot(entry.Slot);
            var weapon = _slots[entry.Slot] = WeaponManager.Instance.CreateWeapon(entry.WeaponId, entry.OwnerId, entry.SkinId);
            weapon.AttachToPlayer(_player);
            changed = true;
        }
        foreach (var slot in _stale)
            RemoveSlot(slot);
        return changed || _stale.Count > 0;
    }

    private void ApplyKit(WeaponrySnapshot snapshot)
    {
        // A kit with another id goes first, so that Kit is null below and the right one is
        // created.
        if (Kit != null && (snapshot.KitState == null || Kit.WeaponId != snapshot.KitId))
            RemoveKit();
        if (snapshot.KitState == null)
            return;
        if (Kit == null)
        {
            Kit = (KitController)WeaponManager.Instance.CreateWeapon(snapshot.KitId, 0, InventoryId.None);
            Kit.AttachToPlayer(_player);
        }
        Kit.ApplySnapshot(snapshot.KitState);
    }
}
