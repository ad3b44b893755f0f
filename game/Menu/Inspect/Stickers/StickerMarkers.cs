/*
 * Reuses a pool of icon markers: each SetStickers call restarts the counter, takes a marker for
 * each sticker and hides the rest.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows the stickers of an item on the marketplace as a row of small icons.</summary>
public sealed class StickerMarkers : View
{
    [Field]
    private IconMarker? _stickerMarker;

    private ViewPool<IconMarker>? _pool;

    /// <summary>
    /// Runs on each SetStickers call but creates the pool only once. Without an assigned marker the
    /// pool stays null.
    /// </summary>
    public void Initialize()
    {
        if (_pool == null && _stickerMarker != null)
            _pool = new(_stickerMarker, InventoryManager.StickerMaxCount);
    }

    public void SetStickers(ZenkInventoryItemProperties properties)
    {
        Initialize();
        if (_pool == null)
            return;
        _pool.ResetCounter();
        // Sorted by place; stickers beyond the pool's size are skipped.
        foreach (var (_, sticker) in InventoryManager.Instance.GetStickerProperties(properties).OrderBy(s => s.Key))
            if (_pool.HasAvailable)
                _pool.Get().SetIcon(sticker.Icon);
        _pool.HideUnused();
    }
}
