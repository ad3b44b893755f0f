/*
 * Recognises charms among item definitions and mounts or unmounts them through the inventory
 * service. Mounting passes the ids of two owned items, whereas the skin's properties hold a
 * definition id, so the two kinds of id must not be mixed up. A skin carries a charm exactly when
 * that stored id is above 0.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Attaches charms to skins. The skin's properties store the charm's definition id.</summary>
public static class CharmExtensions
{
    public static bool IsCharm(InventoryItemDefinition? definition) => definition is CharmDefinition;

    public static bool IsCharm(ZenkInventoryItemDefinition definition) => InventoryManager.Instance.IsCharm(definition.Id);

    /// <summary>Returns 0 if the skin has no charm.</summary>
    public static int GetCharmId(this ZenkInventoryItemProperties properties) => properties.GetIntProperty(ItemKeys.Charm, 0);

    extension(InventoryManager manager)
    {
        // The HasDefinition test comes first, so an unknown id gives false without being looked
        // up.
        public bool IsCharm(int id) => manager.HasDefinition(id) && IsCharm(manager.GetDefinition(id));

        // Throws for a definition of another kind, so check IsCharm first when the id may not be a
        // charm.
        public CharmDefinition GetCharmDefinition(int id) =>
            manager.GetDefinition(id) as CharmDefinition
            ?? throw new InvalidOperationException($"ItemDefinition {id} is not CharmItemDefinition");

        public CharmsPackDefinition GetCharmsPackDefinition(int id) =>
            manager.GetDefinition(id) as CharmsPackDefinition
            ?? throw new InvalidOperationException($"ItemDefinition {id} is not CharmsPackDefinition");

        public Task MountCharm(ZenkInventoryItem skinItem, ZenkInventoryItem charmItem) =>
            ZenkInventoryService.Instance!.MountInventoryItemAsync(charmItem.Id, skinItem.Id, ItemKeys.Charm);

        public Task UnmountCharm(ZenkInventoryItem skinItem) =>
            ZenkInventoryService.Instance!.UnmountInventoryItemAsync(skinItem.Id, ItemKeys.Charm);

        /// <summary>Removes the charms from all these skins, one after the other. Stops at the first failure.</summary>
        public async Task UnequipCharms(IEnumerable<ZenkInventoryItem> skinItems)
        {
            // ToArray fixes the selection before the first await, so skins that lose their charm
            // meanwhile cannot disturb the loop. Skins with charm id 0 cause no service call.
            foreach (var item in skinItems.Where(item => item.ItemProperties.GetCharmId() > 0).ToArray())
                await manager.UnmountCharm(item);
        }
    }
}
