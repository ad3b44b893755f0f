using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A skin's material that somebody waits for.</summary>
/// <param name="Variant">0: for the one in whose hands it is seen; any other number: for everybody else</param>
public readonly record struct MaterialRequest(SkinDefinition Skin, int Variant)
{
    public (InventoryId Skin, int Variant) Key => (Skin.Id, Variant);
}
