using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>A weapon that its carrier keeps for the next round, as it looks.</summary>
/// <param name="OwnerActorId">For whom it was made; he need not carry it.</param>
public sealed record SavedWeapon(WeaponId WeaponId, int OwnerActorId, InventoryId Skin);
