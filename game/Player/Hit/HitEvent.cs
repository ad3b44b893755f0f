using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>A hit that has reduced a player's health.</summary>
/// <param name="Damage">The damage after armour. It may be more than the health that was left.</param>
/// <param name="Skin">The weapon's skin, if it has one.</param>
/// <param name="WeaponOwnerId">The number of the weapon's first owner. It may not be the shooter.</param>
/// <param name="Penetrated">Whether the bullet had gone through something before.</param>
/// <param name="Time">By the room's clock.</param>
public sealed record HitEvent(
    PhotonPlayer Shooter,
    PhotonPlayer Victim,
    int Damage,
    WeaponParameters Weapon,
    SkinDefinition? Skin,
    int WeaponOwnerId,
    bool Headshot,
    bool Penetrated,
    double Time,
    NetworkMessage HitData
);
