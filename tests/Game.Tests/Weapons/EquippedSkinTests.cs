/*
 * Checks which skin EquippedSkins returns for a team and a weapon. Equip builds the skin
 * definitions and the player's items from short tuples, and the flags of an item tell which team
 * wears it.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Weapons;

public sealed class EquippedSkinTests
{
    /// <summary>
    /// Values for the flags of an item. An item with none of them, like the AWM below, is owned but
    /// worn by nobody.
    /// </summary>
    private const int ForBoth = 1;
    private const int ForCt = 4;
    private const int ForTr = 8;

    [Fact]
    public void Each_team_has_its_own_skins_and_one_knife()
    {
        using var client = new Client();
        // The order matters for the M4: the skin for both teams comes first, so the later one can
        // replace it for Ct.
        var equipped = Equip(
            (InventoryId.KarambitClaw, WeaponId.KnifeKarambit, ForCt),
            (InventoryId.AKRTiger, WeaponId.AKR, ForTr),
            (InventoryId.M4Tiger, WeaponId.M4, ForBoth),
            (InventoryId.M4Pro, WeaponId.M4, ForCt),
            (InventoryId.AWMSport, WeaponId.AWM, 0)
        );

        Assert.Equal(InventoryId.KarambitClaw, equipped.GetSkin(Team.Ct, WeaponId.KnifeKarambit)?.Definition.Id);
        // The skin belongs to the Karambit, so asking for the plain knife finds nothing.
        Assert.Null(equipped.GetSkin(Team.Ct, WeaponId.Knife));
        Assert.Null(equipped.GetKnife(Team.Tr));
        Assert.Null(equipped.GetSkin(Team.Ct, WeaponId.AKR));
        Assert.Equal(InventoryId.AKRTiger, equipped.GetSkin(Team.Tr, WeaponId.AKR)?.Definition.Id);
        // The new skin replaces the old one, but only for its own team.
        Assert.Equal(InventoryId.M4Pro, equipped.GetSkin(Team.Ct, WeaponId.M4)?.Definition.Id);
        Assert.Equal(InventoryId.M4Tiger, equipped.GetSkin(Team.Tr, WeaponId.M4)?.Definition.Id);
        Assert.Null(equipped.GetSkin(Team.Ct, WeaponId.AWM));
        // Replaced and unworn skins still count among the five.
        Assert.Equal(5, equipped.Skins.Length);

        // A team that wears no skins gives a logged message and null, not an exception.
        client.Expect("Invalid team Spectator");
        Assert.Null(equipped.GetSkin(Team.Spectator, WeaponId.M4));
    }

    /// <summary>
    /// Each tuple yields a definition and an item, joined by the skin's number; the item's own
    /// number is its position in the list.
    /// </summary>
    private static EquippedSkins Equip(params (InventoryId Skin, WeaponId Weapon, int Flags)[] skins) =>
        new(
            [.. skins.Select(s => new SkinDefinition(s.Skin, s.Skin.ToString(), s.Weapon))],
            [
                .. skins.Select(
                    (s, i) =>
                        new ZenkInventoryItem
                        {
                            Id = i,
                            DefinitionId = (int)s.Skin,
                            Flags = s.Flags,
                        }
                ),
            ]
        );
}
