/*
 * Decides who may buy and takes the payment. Purchases by the local player are checked against
 * their exact position in a zone, while SellsArmorTo judges a network message by its sender and
 * allows extra time and distance. Both use the zones found when the shop is created, so the level
 * must be loaded by then.
 */
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Sells weapons and armour for money, in the buy zones of the player's own team.</summary>
public sealed class DefuseShop : WeaponShop
{
    // Over a bad connection, purchases arrive late, and the player has left the zone.
    private const float LateSeconds = 5;
    private const float LateDistance = 7;

    private readonly WeaponBuyZone[] _zones = Scenes.FindAll<WeaponBuyZone>();

    private readonly DefuseController _match;
    private readonly float _openSeconds;

    public DefuseShop(DefuseController match, float openSeconds)
        : base(match)
    {
        (_match, _openSeconds) = (match, openSeconds);
        // A level that lacks a zone for either team fails here, not at the first purchase.
        foreach (var team in (ReadOnlySpan<Team>)[Team.Ct, Team.Tr])
            if (!_zones.Any(zone => zone.Team == team))
                throw new InvalidOperationException($"{team.ToString().ToUpperInvariant()} weapon buy zone not found");
    }

    /// <summary>
    /// The base check runs first, so IsInOwnBuyZone, which throws for a player without a side, is
    /// skipped when buying is already refused.
    /// </summary>
    public override bool CanBuyWeapons => base.CanBuyWeapons && IsInOwnBuyZone();

    /// <summary>
    /// With 20 open seconds, an age of up to 25 is accepted.
    /// </summary>
    public override bool SellsArmorTo(double age, PhotonMessageInfo info) =>
        Equipment.Length > 0
        && age <= _openSeconds + LateSeconds
        && Array.Exists(_zones, zone => info.IsFromTeam(zone.Team) && info.IsFromNear(zone.Bounds, LateDistance));

    private bool IsInOwnBuyZone()
    {
        var team = Match.GetLocalTeam();
        if (team is not (Team.Ct or Team.Tr))
            throw new InvalidOperationException("Invalid team state!");
        return Array.Exists(_zones, zone => zone.Team == team && zone.Contains(Match.PlayerController!.Transform.Position));
    }

    public override bool CanTakeWeapon(InventoryParameters item) => Match.GetLocalPlayer().GetMoney() >= GetItemCost(item);

    public override void SelectWeapon(WeaponParameters weapon) => Buy(weapon, () => Match.SetPlayerWeapon(weapon.Id));

    public override void SelectEquipment(EquipmentParameters equipment) => Buy(equipment, () => ApplyEquipment(equipment));

    /// <summary>
    /// Does nothing if the player has too little money or already owns the item. Having exactly the
    /// price is enough.
    /// </summary>
    private void Buy(InventoryParameters item, Action give)
    {
        if (!CanTakeWeapon(item) || HasPlayerInventory(item))
            return;
        // What the player already has changes the price.
        var cost = GetItemCost(item);
        give();
        _match.AddMoney(-cost);
    }
}
