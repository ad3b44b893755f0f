using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>One hit that has cost somebody health.</summary>
/// <param name="Damage">What armour let through. It may exceed the health that was left.</param>
/// <param name="Skin">Of the weapon, if it wears one.</param>
/// <param name="WeaponOwnerId">Number of the player for whom the weapon was made, who need not be the shooter.</param>
/// <param name="Penetrated">A bullet had gone through something before.</param>
/// <param name="Time">On the room's clock.</param>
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
