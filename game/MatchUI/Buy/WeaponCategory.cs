/*
 * Sorts items into the tabs of the buy screen and gives the tabs their titles. The type of the
 * item decides, and for guns the gun type; items that map to null are left out when the buy screen
 * groups its stock. The numeric values of the enum count too, because tabs are sorted by them and
 * the tab view uses them as indexes into its icons.
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>The categories of the buy screen in the order of its tabs.</summary>
public enum WeaponCategory : byte
{
    /// <summary>
    /// Moving or inserting a member shifts the values after it, so the icon array of the tab view
    /// has to change in the same way.
    /// </summary>
    Pistols,
    Heavy,
    Smg,
    Rifels,
    SniperRifels,
    Grenades,
    Equipment,
    Knives,
}

public static class WeaponCategories
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponBuyHud));

    /// <summary>Returns the category, or null if players cannot buy the item.</summary>
    public static WeaponCategory? Of(InventoryParameters item) =>
        item switch
        {
            GunParameters gun => OfGun(gun.GunType),
            GrenadeParameters => WeaponCategory.Grenades,
            DefuseKitParameters or EquipmentParameters => WeaponCategory.Equipment,
            _ => null,
        };

    /// <summary>
    /// An unknown gun type logs a warning and yields null, so that gun is missing from the screen
    /// while the others still appear.
    /// </summary>
    private static WeaponCategory? OfGun(GunType type)
    {
        switch (type)
        {
            case GunType.Pistol:
                return WeaponCategory.Pistols;
            case GunType.Smg:
                return WeaponCategory.Smg;
            case GunType.Rifles:
                return WeaponCategory.Rifels;
            case GunType.SniperRifles:
                return WeaponCategory.SniperRifels;
            // Shotguns have no tab of their own and share this one.
            case GunType.Heavy or GunType.Shotgun:
                return WeaponCategory.Heavy;
            default:
                _log.Warning($"{type} not supported");
                return null;
        }
    }

    /// <summary>
    /// A value without a case shows its enum name instead of failing.
    /// </summary>
    public static string GetTitle(this WeaponCategory category) =>
        category switch
        {
            WeaponCategory.Pistols => Texts.Get("WeaponCategories/Pistols"),
            WeaponCategory.Heavy => Texts.Get("WeaponCategories/Heavy"),
            WeaponCategory.Smg => Texts.Get("WeaponCategories/SMG"),
            WeaponCategory.Rifels => Texts.Get("WeaponCategories/Rifles"),
            WeaponCategory.SniperRifels => Texts.Get("WeaponCategories/SniperRifles"),
            WeaponCategory.Grenades => Texts.Get("WeaponCategories/Grenade"),
            WeaponCategory.Equipment => Texts.Get("WeaponCategories/Equipment"),
            WeaponCategory.Knives => Texts.Get("WeaponCategories/Knives"),
            _ => category.ToString(),
        };
}
