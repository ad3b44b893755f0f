using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>A hit that has caused damage.</summary>
/// <param name="Damage">The damage after armour. It can exceed the remaining health.</param>
/// <param name="Skin">The weapon's skin, if it has one.</param>
/// <param name="WeaponOwnerId">The first owner of the weapon, who may differ from the shooter.</param>
/// <param name="Penetrated">The bullet has gone through something before.</param>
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
