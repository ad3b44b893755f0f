using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A request to load a skin's material.</summary>
/// <param name="Variant">0 for the first-person weapon, any other number for the one that others see.</param>
public readonly record struct MaterialRequest(SkinDefinition Skin, int Variant)
{
    public (InventoryId Skin, int Variant) Key => (Skin.Id, Variant);
}
