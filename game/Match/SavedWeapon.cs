using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>A weapon that a player keeps for the next round.</summary>
/// <param name="OwnerActorId">The first owner of the weapon. Another player may carry it.</param>
public sealed record SavedWeapon(WeaponId WeaponId, int OwnerActorId, InventoryId Skin);
