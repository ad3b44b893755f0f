/*
 * The member names, in capitals, become part of the codes from RecipeCodes.Craft.
 */
namespace Korvanth.Zenk.Api;

public enum Rarity
{
    None,
    Common,
    Uncommon,
    Rare,
    Epic,
    Legendary,
    Arcane,
}
