using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Items;

/// <summary>How rare an item is. The backend uses the same numbers.</summary>
public enum SkinValue
{
    None = (int)Rarity.None,
    Common = (int)Rarity.Common,
    Uncommon = (int)Rarity.Uncommon,
    Rare = (int)Rarity.Rare,
    Epic = (int)Rarity.Epic,
    Legendary = (int)Rarity.Legendary,
    Arcane = (int)Rarity.Arcane,
}
