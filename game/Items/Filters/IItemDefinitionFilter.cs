/*
 * Filters item definitions by rarity, weapon or kill counter, behind one interface that pairs a
 * test with a title. Rarity is read from the definition itself, while the weapon and kill counter
 * tests ask InventoryManager.Instance on each call.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>A filter for item definitions.</summary>
public interface IItemDefinitionFilter
{
    bool Matches(ZenkInventoryItemDefinition definition);

    /// <summary>The filter's name, as rich text.</summary>
    string Title { get; }
}

public sealed class SkinValueFilter(SkinValue value) : IItemDefinitionFilter
{
    /// <summary>
    /// A definition without a readable rarity counts as SkinValue.None, so only a filter for None
    /// accepts it.
    /// </summary>
    public bool Matches(ZenkInventoryItemDefinition definition) => definition.GetSkinValue() == value;

    public string Title => TextUtils.WrapRgb(value.ToString(), InventoryManager.Instance.GetSkinValueColor(value));
}

/// <summary>Accepts all skins of one weapon.</summary>
public sealed class WeaponFilter(WeaponParameters weapon) : IItemDefinitionFilter
{
    public WeaponParameters Weapon => weapon;

    /// <summary>
    /// IsSkin has to come first, because &amp;&amp; then skips the skin lookup for items that have
    /// no weapon.
    /// </summary>
    public bool Matches(ZenkInventoryItemDefinition definition) =>
        InventoryManager.Instance.IsSkin(definition) && InventoryManager.Instance.GetSkinDefinition(definition.Id).WeaponId == weapon.Id;

    public string Title => weapon.DisplayName;
}

public enum SkinVariant
{
    Default,
    StatTrack,
}

public sealed class StatTrackFilter(SkinVariant variant) : IItemDefinitionFilter
{
    /// <summary>
    /// Default is the exact opposite of StatTrack and doesn't check for a skin, so it isn't limited
    /// to skins.
    /// </summary>
    public bool Matches(ZenkInventoryItemDefinition definition) =>
        variant switch
        {
            SkinVariant.StatTrack => InventoryManager.Instance.IsStatTrack(definition.Id),
            SkinVariant.Default => !InventoryManager.Instance.IsStatTrack(definition.Id),
            _ => throw new ArgumentOutOfRangeException(nameof(variant), variant, null),
        };

    public string Title =>
        variant == SkinVariant.Default ? "Regular" : TextUtils.WrapRgb("StatTrack", InventoryManager.Instance.GetStatTrackColor());
}
