using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Sells weapons and armour for money, in the buy zones of the player's own team.</summary>
public sealed class DefuseShop : WeaponShop
{
    /// <summary>Seconds.</summary>
    private const float LongestAnswer = 1;

    private readonly WeaponBuyZone[] _zones = Scenes.FindAll<WeaponBuyZone>();
    private WeaponId _lastBought;
    private float _lastBuyTime;

    public DefuseShop(GameController match)
        : base(match)
    {
        foreach (var team in (ReadOnlySpan<Team>)[Team.Ct, Team.Tr])
            if (!_zones.Any(zone => zone.Team == team))
                throw new InvalidOperationException($"{team.ToString().ToUpperInvariant()} weapon buy zone not found");
    }

    public override bool CanBuyWeapons => base.CanBuyWeapons && IsInOwnBuyZone();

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

    private void Buy(InventoryParameters item, Action give)
    {
        if (!CanTakeWeapon(item) || HasPlayerInventory(item) || IsAwaitingArmor(item))
            return;
        (_lastBought, _lastBuyTime) = (item.Id, Time.Now);
        // What the player already has changes the price.
        var cost = GetItemCost(item);
        give();
        Match.GetLocalPlayer().AddMoney(-cost);
    }

    /// <summary>The player wears armour only after the room's answer. Until then a second click would pay for it again.</summary>
    private bool IsAwaitingArmor(InventoryParameters item) =>
        item is EquipmentParameters && item.Id == _lastBought && Time.Now - _lastBuyTime < LongestAnswer;
}
