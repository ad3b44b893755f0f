using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Tells charms from other items, hangs them on skins and takes them off again.</summary>
public static class CharmExtensions
{
    private const string Charm = "charm";

    public static bool IsCharm(this InventoryItemDefinition? definition) => definition is CharmDefinition;

    public static bool IsCharm(this ZenkInventoryItemDefinition definition) => InventoryManager.Instance.IsCharm(definition.Id);

    /// <summary>The charm that hangs on the skin; 0 for none.</summary>
    public static int GetCharmId(this ZenkInventoryItemProperties properties) => properties.GetIntProperty(Charm, 0);

    extension(InventoryManager inventory)
    {
        public bool IsCharm(int id) => inventory.HasDefinition(id) && inventory.GetDefinition(id) is CharmDefinition;

        public CharmDefinition GetCharmDefinition(int id) =>
            inventory.GetDefinition(id) as CharmDefinition
            ?? throw new InvalidOperationException($"ItemDefinition {id} is not CharmItemDefinition");

        public CharmsPackDefinition GetCharmsPackDefinition(int id) =>
            inventory.GetDefinition(id) as CharmsPackDefinition
            ?? throw new InvalidOperationException($"ItemDefinition {id} is not CharmsPackDefinition");

        /// <summary>The charm leaves the player's items and hangs on the skin.</summary>
        public Task MountCharm(ZenkInventoryItem skinItem, ZenkInventoryItem charmItem) =>
            ZenkInventoryService.Instance!.MountInventoryItemAsync(charmItem.Id, skinItem.Id, Charm);

        public Task UnmountCharm(ZenkInventoryItem skinItem) =>
            ZenkInventoryService.Instance!.UnmountInventoryItemAsync(skinItem.Id, Charm);

        /// <summary>One after the other. The first failure ends it; skins before that one have lost their charms.</summary>
        public async Task UnequipCharms(IEnumerable<ZenkInventoryItem> skinItems)
        {
            foreach (var skin in skinItems)
                if (skin.ItemProperties.GetCharmId() > 0)
                    await inventory.UnmountCharm(skin);
        }
    }
}
