using System.Diagnostics.CodeAnalysis;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>The weapons that a player carries, at most one in each slot. A lower slot has a higher priority.</summary>
internal sealed class WeaponSlots
{
    private const byte MainSlot = 1;
    private const byte PistolSlot = 2;
    private const byte KnifeSlot = 3;

    /// <summary>The slots of grenades, explosive ones first.</summary>
    private static readonly byte[] _grenadeSlots = [5, 7, 6, 8];

    private readonly SortedDictionary<byte, WeaponController> _weapons = [];

    public SortedDictionary<byte, WeaponController>.ValueCollection Weapons => _weapons.Values;

    public SortedDictionary<byte, WeaponController>.KeyCollection Taken => _weapons.Keys;

    /// <summary>The slot of the main weapon, or else of the pistol, or else of the knife.</summary>
    public byte Best =>
        Has(MainSlot) ? MainSlot
        : Has(PistolSlot) ? PistolSlot
        : KnifeSlot;

    public WeaponController this[byte slot]
    {
        get => _weapons[slot];
        set => _weapons[slot] = value;
    }

    public WeaponController? Get(byte slot) => _weapons.GetValueOrDefault(slot);

    public bool Has(byte slot) => _weapons.ContainsKey(slot);

    public bool Remove(byte slot, [NotNullWhen(true)] out WeaponController? weapon) => _weapons.Remove(slot, out weapon);

    public void Clear() => _weapons.Clear();

    public WeaponController? Find(WeaponId weaponId)
    {
        foreach (var weapon in Weapons)
            if (weapon.WeaponId == weaponId)
                return weapon;
        return null;
    }

    public WeaponController? FindGrenade()
    {
        foreach (var slot in _grenadeSlots)
            if (_weapons.TryGetValue(slot, out var weapon))
                return weapon.GetWeaponType() == WeaponType.Grenade ? weapon : null;
        return null;
    }

    /// <summary>Finds the next slot with a weapon and continues at the other end. Returns -1 if there is none.</summary>
    public int Beside(byte current, bool towardsFirst)
    {
        if (_weapons.Count < 2)
            return WeaponryControllerCmd.NoSwitch;
        byte[] slots = [.. _weapons.Keys];
        var at = Array.IndexOf(slots, current) + (towardsFirst ? slots.Length - 1 : 1);
        return slots[at % slots.Length];
    }

    public bool Has(WeaponEntry entry) =>
        _weapons.TryGetValue(entry.Slot, out var weapon) && weapon.WeaponId == entry.WeaponId && weapon.SkinId == entry.SkinId;

    public bool HasOnly(List<WeaponEntry> entries)
    {
        foreach (var entry in entries)
            if (!Has(entry))
                return false;
        return _weapons.Count == entries.Count;
    }
}
