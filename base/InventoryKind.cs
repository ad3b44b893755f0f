namespace Korvanth.Base;

/// <summary>The kinds of items in the table of items.</summary>
public enum InventoryKind
{
    Skin,

    /// <summary>A skin with a kill counter.</summary>
    StatTrackSkin,
    Case,
    Badge,
    Gift,
    XpItem,
    Sticker,
    StickerPack,
    Gloves,
    Charm,
    CharmsPack,
    GoldPass,
}
