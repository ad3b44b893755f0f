using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>The player's items, and which of them are equipped.</summary>
public sealed partial class InventoryManager
{
    // Changes of item flags run one after the other, because each is computed from the result of the previous one.
    private Task _lastFlagChange = Task.CompletedTask;

    /// <summary>Returns the player's items. Items without a definition in this version of the game are left out.</summary>
    public ZenkInventoryItem[] GetItems() =>
        ZenkPlayerApi.IsInitialized
            ?
            [
                .. ZenkInventoryService
                    .Instance!.GetInventoryItems()
                    .Where(item => item.Definition != null && HasDefinition(item.DefinitionId)),
            ]
            : [];

    public ZenkInventoryItem[] GetSkinItems() => GetItemsOf<SkinDefinition>();

    public ZenkInventoryItem[] GetGlovesItems() => GetItemsOf<GlovesDefinition>();

    public ZenkInventoryItem[] GetBadgeItems() => GetItemsOf<BadgeDefinition>();

    private ZenkInventoryItem[] GetItemsOf<T>() => [.. GetItems().Where(item => Is<T>(item.DefinitionId))];

    public bool HasInventoryItem(InventoryId id) => GetItems().Any(item => item.DefinitionId == (int)id);

    public bool HasInventoryItem(BadgeDefinition badge) => HasInventoryItem(badge.Id);

    /// <summary>Returns for each id whether the player owns the item.</summary>
    public bool[] HasInventoryItems(InventoryId[] ids)
    {
        var owned = GetItems().Select(item => item.DefinitionId).ToHashSet();
        return [.. ids.Select(id => owned.Contains((int)id))];
    }

    /// <summary>Also finds items without a definition in the game, such as a gold pass.</summary>
    public bool HasAnyInventoryItem(InventoryId id) =>
        ZenkPlayerApi.IsInitialized && ZenkInventoryService.Instance!.GetInventoryItems().Any(item => item.DefinitionId == (int)id);

    public bool HasStickers() => GetItems().Any(item => IsSticker(item.DefinitionId));

    public Dictionary<byte, StickerDefinition> GetStickerProperties(ZenkInventoryItem item) => GetStickerProperties(item.ItemProperties);

    /// <summary>Returns the stickers by their places on the weapon, from 1.</summary>
    public Dictionary<byte, StickerDefinition> GetStickerProperties(ZenkInventoryItemProperties properties) =>
        properties
            .GetSlotValues()
            .Where(slot => IsSticker((int)slot.Value))
            .ToDictionary(slot => slot.Key, slot => GetStickerDefinition((int)slot.Value));

    public bool HasVeteranBadge() => _veteranBadges.Any(HasInventoryItem);

    public int GetNewItemsCount() => GetItems().Count(item => item.TestItemFlags());

    public int[] GetEquippedSkinIds() => [.. EquippedSkinItems().Select(item => item.DefinitionId)];

    /// <summary>Returns the equipped skins. There are none while the inventory is blocked.</summary>
    public EquippedSkins GetEquippedSkins()
    {
        if (IsInventoryBlocked)
            return new EquippedSkins();
        ZenkInventoryItem[] items = [.. EquippedSkinItems()];
        return new EquippedSkins([.. items.Select(GetSkinDefinition)], items);
    }

    private IEnumerable<ZenkInventoryItem> EquippedSkinItems() => GetSkinItems().Where(item => item.IsEquippedForAnyTeam());

    /// <summary>Returns the gloves for each team. <see cref="InventoryId.None"/> means the default gloves.</summary>
    public Dictionary<Team, InventoryId> GetEquippedGloves()
    {
        var gloves = new Dictionary<Team, InventoryId> { [Team.Ct] = InventoryId.None, [Team.Tr] = InventoryId.None };
        foreach (var item in GetGlovesItems())
        foreach (var team in gloves.Keys.ToArray())
            if (item.HasFlag(team))
                gloves[team] = (InventoryId)item.DefinitionId;
        return gloves;
    }

    public InventoryId GetEquippedBadgeId() =>
        (InventoryId)(GetBadgeItems().FirstOrDefault(item => InventoryItemFlags.IsEquipped(item.Flags))?.DefinitionId ?? 0);

    /// <summary>Fails if no medal is equipped. Check <see cref="GetEquippedBadgeId"/> first.</summary>
    public BadgeDefinition GetEquippedBadge() => GetBadgeDefinition((int)GetEquippedBadgeId());

    /// <param name="team"><see cref="Team.None"/> means both teams.</param>
    public bool IsAvailableForTeam(ZenkInventoryItemDefinition definition, Team team)
    {
        if (IsGloves(definition))
            return true;
        if (!IsSkin(definition))
            return false;
        var weapon = GetSkinDefinition(definition.Id).WeaponId;
        if (GetWeaponParameters(weapon) is { } parameters)
            return parameters.IsAvailableFor(team);
        _log.Error($"Weapon {weapon} not loaded");
        return false;
    }

    /// <summary>True while the player owes gold. They can't use any item until it is paid.</summary>
    public bool IsInventoryBlocked => ZenkPlayerApi.IsInitialized && GetGold() < 0;

    /// <summary>Equips a skin or gloves, and unequips the item that they replace.</summary>
    /// <param name="team"><see cref="Team.None"/> means both teams.</param>
    public Task Equip(ZenkInventoryItem item, Team team)
    {
        ThrowUnlessEquippable(item);
        return ChangeEquipment(() =>
        {
            var flags = new Dictionary<int, int> { [item.Id] = InventoryItemFlags.SetEquipped(FlagsOf(item), team) };
            foreach (var other in GetItems())
                if (other.Id != item.Id && other.IsEquippedForAnyTeam() && ReplaceEachOther(item, other))
                    flags[other.Id] = InventoryItemFlags.ClearEquipped(other.Flags, team);
            return flags;
        });
    }

    /// <param name="team"><see cref="Team.None"/> means both teams.</param>
    public Task Unequip(ZenkInventoryItem item, Team team)
    {
        ThrowUnlessEquippable(item);
        if (IsGloves(item.DefinitionId))
            TakeOffGloves(team);
        return ChangeEquipment(() => new() { [item.Id] = InventoryItemFlags.ClearEquipped(FlagsOf(item), team) });
    }

    /// <summary>Equips or unequips a medal. The player can have only one.</summary>
    public Task ToggleEquip(ZenkInventoryItem item)
    {
        if (IsSkin(item.DefinitionId))
            throw Unsupported(item);
        return ChangeEquipment(() =>
        {
            var before = FlagsOf(item);
            var flags = new Dictionary<int, int> { [item.Id] = InventoryItemFlags.ToggleEquipped(before) };
            if (!InventoryItemFlags.IsEquipped(before) && IsBadge((InventoryId)item.DefinitionId))
                foreach (var other in GetBadgeItems())
                    if (other.Id != item.Id && InventoryItemFlags.IsEquipped(other.Flags))
                        flags[other.Id] = InventoryItemFlags.ToggleEquipped(other.Flags);
            return flags;
        });
    }

    /// <summary>Removes the "new" flag of an item, in the background. After a failure the item stays new.</summary>
    public async void MarkAsSeen(ZenkInventoryItem item)
    {
        if (!item.TestItemFlags())
            return;
        try
        {
            await ChangeFlags(() =>
                FlagsOf(item) is var flags && InventoryItemFlags.IsNew(flags)
                    ? new() { [item.Id] = InventoryItemFlags.ToggleSeen(flags) }
                    : []
            );
            NewItemsChanged?.Invoke();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    private bool ReplaceEachOther(ZenkInventoryItem item, ZenkInventoryItem other)
    {
        if (IsGloves(item.DefinitionId) || IsGloves(other.DefinitionId))
            return IsGloves(item.DefinitionId) && IsGloves(other.DefinitionId);
        if (!IsSkin(other.DefinitionId))
            return false;
        WeaponId weapon = GetSkinDefinition(item).WeaponId,
            otherWeapon = GetSkinDefinition(other).WeaponId;
        return weapon == otherWeapon || weapon.IsKnife() && otherWeapon.IsKnife();
    }

    private void ThrowUnlessEquippable(ZenkInventoryItem item)
    {
        if (!IsGloves(item.DefinitionId) && !IsSkin(item.DefinitionId))
            throw Unsupported(item);
    }

    private static InvalidOperationException Unsupported(ZenkInventoryItem item) =>
        new("Unsupported inventory item type " + item.Definition?.DisplayName);

    /// <summary>Removes the gloves for the other players in the room at once.</summary>
    private static void TakeOffGloves(Team team)
    {
        Team[] teams = team == Team.None ? [Team.Ct, Team.Tr] : [team];
        PhotonNetwork.player.SetGlovesIds(teams.ToDictionary(side => side, _ => InventoryId.None));
    }

    /// <summary>Reads the current flags, because the item that a screen has may be outdated.</summary>
    private static int FlagsOf(ZenkInventoryItem item) => ZenkInventoryService.Instance!.GetInventoryItem(item.Id).Flags;

    private async Task ChangeEquipment(Func<Dictionary<int, int>> computeFlags)
    {
        try
        {
            await ChangeFlags(computeFlags);
        }
        finally
        {
            EquipmentChanged?.Invoke();
        }
    }

    private Task ChangeFlags(Func<Dictionary<int, int>> computeFlags)
    {
        return _lastFlagChange = ChangeAfter(_lastFlagChange);

        async Task ChangeAfter(Task before)
        {
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            if (computeFlags() is { Count: > 0 } flags)
                await ZenkInventoryService.Instance!.SetInventoryItemsFlags(flags);
        }
    }
}
