/*
 * Fills a RawImage with a picture from InventoryPreviewManager. If an item's picture is not there
 * yet, it shows a placeholder, subscribes to PreviewsLoaded and requests the picture. That event
 * reports a whole batch of ids, so the handler picks out its own. Each new picture ends the
 * previous wait first, which keeps it to one subscription at most.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Shows the picture of an item, or a placeholder until it has been loaded.</summary>
public sealed class InventoryPreviewImage : Component
{
    private RawImage? _rawImage;
    private int _itemId;

    public RawImage RawImage => _rawImage != null ? _rawImage : _rawImage = this.GetRequireComponent<RawImage>();

    private static InventoryPreviewManager Previews => InventoryPreviewManager.Instance;

    protected override void OnDestroyed() => StopWaiting();

    public void ShowDefinitionPreview(ZenkInventoryItemDefinition definition) => ShowItemPreview(definition.Id);

    public void ShowItemPreview(int id)
    {
        _itemId = id;
        StopWaiting();
        if (Previews.HasPreview(id))
        {
            RawImage.Texture = Previews.GetPreview(id);
            return;
        }
        RawImage.Texture = InventoryManager.Instance.Settings.PreviewLoadTexture;
        // Request only logs an id without a definition, and the placeholder then stays.
        Previews.PreviewsLoaded += OnPreviewsLoaded;
        Previews.Request(id);
    }

    public void ShowWeaponPreview(WeaponId weaponId)
    {
        // Otherwise an item requested earlier could finish loading and replace the weapon's
        // picture.
        StopWaiting();
        RawImage.Texture = Previews.GetWeaponPreview(weaponId);
    }

    /// <param name="skin">Null shows the weapon without a skin.</param>
    public void ShowSkinOrWeaponPreview(SkinDefinition? skin, WeaponId weaponId)
    {
        if (skin != null)
            ShowItemPreview(skin.NumId);
        else
            ShowWeaponPreview(weaponId);
    }

    private void OnPreviewsLoaded(HashSet<int> ids)
    {
        // The batch may hold only other items' pictures, so keep waiting.
        if (!ids.Contains(_itemId))
            return;
        StopWaiting();
        // Null if loading failed, which also removes the placeholder.
        RawImage.Texture = Previews.GetPreview(_itemId);
    }

    private void StopWaiting()
    {
        // The manager may already be gone when this component is destroyed. Unsubscribing without
        // a subscription does nothing.
        if (InventoryPreviewManager.HasInstance)
            Previews.PreviewsLoaded -= OnPreviewsLoaded;
    }
}
