using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A skin's material that is being loaded.</summary>
/// <param name="Variant">0 for the first-person view, other numbers for other players' view.</param>
public readonly record struct MaterialRequest(SkinDefinition Skin, int Variant)
{
    public (InventoryId Skin, int Variant) Key => (Skin.Id, Variant);
}
