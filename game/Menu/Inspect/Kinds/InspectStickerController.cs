/*
 * Uses one model for all stickers and loads it in Init, so the base's IsLoaded and Load stay as
 * they are and Show returns the same object for each definition.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

public sealed class InspectSticker : InspectItem;

/// <summary>Shows stickers that are not on a weapon.</summary>
public sealed class InspectStickerController : BaseInspectItemController<StickerDefinition>
{
    [Field]
    private float _offset;

    private InspectSticker _sticker = null!;

    public override void Init(Camera camera, InspectDisplayMode mode) =>
        _sticker = Place(ResourceLoader.Load<InspectSticker>("Inventory/Inspect/Stickers/Sticker"), camera, () => _offset);

    protected override InspectItem Show(StickerDefinition definition, ZenkInventoryItemProperties? properties) => _sticker;
}
