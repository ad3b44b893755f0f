using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>What the player has, and what of it is equipped.</summary>
public sealed partial class InventoryManager
{
    // Each change of marks is computed from the state that the one before has left.
    private Task _lastMarking = Task.CompletedTask;

    /// <summary>Those that the game knows; none while nobody is signed in.</summary>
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

    /// <summary>One answer for each, in the same order.</summary>
    public bool[] HasInventoryItems(InventoryId[] ids)
    {
        var owned = GetItems().Select(item => item.DefinitionId).ToHashSet();
        return [.. ids.Select(id => owned.Contains((int)id))];
    }

    /// <summary>Also finds what has no definition in the game, such as a gold pass.</summary>
    public bool HasAnyInventoryItem(InventoryId id) =>
        ZenkPlayerApi.IsInitialized && ZenkInventoryService.Instance!.GetInventoryItems().Any(item => item.DefinitionId == (int)id);

    public bool HasStickers() => GetItems().Any(item => IsSticker(item.DefinitionId));

    public Dictionary<byte, StickerDefinition> GetStickerProperties(ZenkInventoryItem item) => GetStickerProperties(item.ItemProperties);

    /// <summary>By their places, from 1.</summary>
    public Dictionary<byte, StickerDefinition> GetStickerProperties(ZenkInventoryItemProperties properties) =>
        properties
            .GetSlotValues()
            .Where(slot => IsSticker((int)slot.Value))
            .ToDictionary(slot => slot.Key, slot => GetStickerDefinition((int)slot.Value));

    public bool HasVeteranBadge() => _veteranBadges.Any(HasInventoryItem);

    public int GetNewItemsCount() => GetItems().Count(item => item.TestItemFlags());

    // ---- what is equipped ----

    public int[] GetEquippedSkinIds() => [.. EquippedSkinItems().Select(item => item.DefinitionId)];

    /// <summary>None while the player owes gold.</summary>
    public EquippedSkins GetEquippedSkins()
    {
        if (IsInventoryBlocked)
            return new EquippedSkins();
        ZenkInventoryItem[] items = [.. EquippedSkinItems()];
        return new EquippedSkins([.. items.Select(GetSkinDefinition)], items);
    }

    private IEnumerable<ZenkInventoryItem> EquippedSkinItems() => GetSkinItems().Where(item => item.IsEquippedForAnyTeam());

    /// <summary>For both teams; none where the player wears their own.</summary>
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

    /// <summary>Fails when the player wears none.</summary>
    public BadgeDefinition GetEquippedBadge() => GetBadgeDefinition((int)GetEquippedBadgeId());

    /// <param name="team">None asks for both teams.</param>
    public bool IsAvailableForTeam(ZenkInventoryItemDefinition definition, Team team)
    {
        if (IsGloves(definition))
            return true;
        if (!IsSkin(definition))
            return false;
        var weapon = GetSkinDefinition(definition.Id).WeaponId;
        if (GetWeaponParameters(weapon) is { } parameters)
            return parameters.IsAvailableFor(team);
        EngineLog.Error($"Weapon {weapon} not loaded");
        return false;
    }

    /// <summary>The player owes gold: nothing can be used until it is paid.</summary>
    public bool IsInventoryBlocked => ZenkPlayerApi.IsInitialized && GetGold() < 0;

    // ---- changing marks ----

    /// <summary>Each weapon has one skin for each team; all knives share one place, and so do all gloves.</summary>
    /// <param name="team">None for both teams.</param>
    public Task Equip(ZenkInventoryItem item, Team team)
    {
        ThrowUnlessWorn(item);
        return ChangeEquipment(() =>
        {
            var flags = new Dictionary<int, int> { [item.Id] = InventoryItemFlags.SetEquipped(FlagsOf(item), team) };
            foreach (var other in GetItems())
                if (other.Id != item.Id && other.IsEquippedForAnyTeam() && ShareOnePlace(item, other))
                    flags[other.Id] = InventoryItemFlags.ClearEquipped(other.Flags, team);
            return flags;
        });
    }

    /// <param name="team">None for both teams.</param>
    public Task Unequip(ZenkInventoryItem item, Team team)
    {
        ThrowUnlessWorn(item);
        if (IsGloves(item.DefinitionId))
            TakeOffGloves(team);
        return ChangeEquipment(() => new() { [item.Id] = InventoryItemFlags.ClearEquipped(FlagsOf(item), team) });
    }

    /// <summary>For medals, of which the player wears one, whatever their team.</summary>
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

    /// <summary>Goes on by itself. A failure is logged, and the item stays new.</summary>
    public async void MarkAsSeen(ZenkInventoryItem item)
    {
        if (!item.TestItemFlags())
            return;
        try
        {
            await ChangeMarks(() =>
                FlagsOf(item) is var flags && InventoryItemFlags.IsNew(flags)
                    ? new() { [item.Id] = InventoryItemFlags.ToggleSeen(flags) }
                    : []
            );
            NewItemsChanged?.Invoke();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, this);
        }
    }

    private bool ShareOnePlace(ZenkInventoryItem item, ZenkInventoryItem other)
    {
        if (IsGloves(item.DefinitionId) || IsGloves(other.DefinitionId))
            return IsGloves(item.DefinitionId) && IsGloves(other.DefinitionId);
        if (!IsSkin(other.DefinitionId))
            return false;
        WeaponId weapon = GetSkinDefinition(item).WeaponId,
            otherWeapon = GetSkinDefinition(other).WeaponId;
        return weapon == otherWeapon || weapon.IsKnife() && otherWeapon.IsKnife();
    }

    private void ThrowUnlessWorn(ZenkInventoryItem item)
    {
        if (!IsGloves(item.DefinitionId) && !IsSkin(item.DefinitionId))
            throw Unsupported(item);
    }

    private static InvalidOperationException Unsupported(ZenkInventoryItem item) =>
        new("Unsupported inventory item type " + item.Definition?.DisplayName);

    /// <summary>Others in the room see it at once.</summary>
    private static void TakeOffGloves(Team team)
    {
        Team[] teams = team == Team.None ? [Team.Ct, Team.Tr] : [team];
        PhotonNetwork.player.SetGlovesIds(teams.ToDictionary(side => side, _ => InventoryId.None));
    }

    /// <summary>The record that a screen holds may be older than the last change.</summary>
    private static int FlagsOf(ZenkInventoryItem item) => ZenkInventoryService.Instance!.GetInventoryItem(item.Id).Flags;

    private async Task ChangeEquipment(Func<Dictionary<int, int>> computeFlags)
    {
        try
        {
            await ChangeMarks(computeFlags);
        }
        finally
        {
            EquipmentChanged?.Invoke();
        }
    }

    private Task ChangeMarks(Func<Dictionary<int, int>> computeFlags)
    {
        return _lastMarking = ChangeAfter(_lastMarking);

        async Task ChangeAfter(Task before)
        {
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            if (computeFlags() is { Count: > 0 } flags)
                await ZenkInventoryService.Instance!.SetInventoryItemsFlags(flags);
        }
    }
}
