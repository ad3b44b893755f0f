using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Weapons;

/// <param name="ItemId">The id of the player's item.</param>
/// <param name="Properties">The item's kill counter and stickers.</param>
public sealed record EquippedSkin(SkinDefinition Definition, int ItemId, ZenkInventoryItemProperties Properties);

/// <summary>
/// The skins that the local player has chosen for each weapon and team. All knives share one entry, since the choice includes the kind of
/// knife.
/// </summary>
public sealed class EquippedSkins
{
    private static readonly Log _log = Log.GetLogger(nameof(EquippedSkins));

    private readonly Dictionary<WeaponId, EquippedSkin> _ct = [];
    private readonly Dictionary<WeaponId, EquippedSkin> _tr = [];
    private EquippedSkin? _ctKnife;
    private EquippedSkin? _trKnife;

    /// <summary>Creates an empty set of skins.</summary>
    public EquippedSkins() => Skins = [];

    /// <param name="definitions">The definitions of the items, in the same order.</param>
    public EquippedSkins(SkinDefinition[] definitions, ZenkInventoryItem[] items)
    {
        Skins = definitions;
        foreach (var (definition, item) in definitions.Zip(items))
        {
            if (item.HasFlag(Team.Ct))
                Equip(Team.Ct, MakeEquippedSkin(definition, item));
            if (item.HasFlag(Team.Tr))
                Equip(Team.Tr, MakeEquippedSkin(definition, item));
        }
    }

    /// <summary>Equips the skins for both teams.</summary>
    public EquippedSkins(IEnumerable<EquippedSkin> skins)
    {
        EquippedSkin[] all = [.. skins];
        Skins = [.. all.Select(skin => skin.Definition)];
        foreach (var skin in all)
        {
            Equip(Team.Ct, skin);
            Equip(Team.Tr, skin);
        }
    }

    public SkinDefinition[] Skins { get; }

    public static EquippedSkin MakeEquippedSkin(SkinDefinition definition, ZenkInventoryItem item) =>
        new(definition, item.Id, item.ItemProperties);

    private void Equip(Team team, EquippedSkin skin)
    {
        if (!skin.Definition.WeaponId.IsKnife())
            (team == Team.Ct ? _ct : _tr)[skin.Definition.WeaponId] = skin;
        else if (team == Team.Ct)
            _ctKnife = skin;
        else
            _trKnife = skin;
    }

    public EquippedSkin? GetSkin(Team team, WeaponId weaponId)
    {
        if (weaponId.IsKnife())
            return GetKnife(team) is { } knife && knife.Definition.WeaponId == weaponId ? knife : null;
        return GetTeamSkins(team)?.GetValueOrDefault(weaponId);
    }

    /// <summary>Returns the skins of a team, except for knives.</summary>
    public IReadOnlyDictionary<WeaponId, EquippedSkin>? GetTeamSkins(Team team) =>
        IsSide(team)
            ? team == Team.Ct
                ? _ct
                : _tr
            : null;

    public EquippedSkin? GetKnife(Team team) =>
        IsSide(team)
            ? team == Team.Ct
                ? _ctKnife
                : _trKnife
            : null;

    private static bool IsSide(Team team)
    {
        if (team is Team.Ct or Team.Tr)
            return true;
        _log.Error($"Invalid team {team}");
        return false;
    }
}
