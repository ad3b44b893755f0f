/*
 * Holds the colours and shared assets for items, as an asset whose private fields are filled
 * through [Field] and read through get-only properties. The rarity colours have no property of
 * their own and are reached through GetSkinValueColor. A colour that the asset doesn't set stays
 * white.
 */
namespace Korvanth.Vashmere.Items;

/// <summary>The colours of items, and the assets that all items share.</summary>
public sealed class InventorySettings : DataAsset
{
    [Field]
    private Color _commonColor = Color.White;

    [Field]
    private Color _uncommonColor = Color.White;

    [Field]
    private Color _rareColor = Color.White;

    [Field]
    private Color _epicColor = Color.White;

    [Field]
    private Color _legendaryColor = Color.White;

    [Field]
    private Color _arcaneColor = Color.White;

    [Field]
    private Color _caseColor = Color.White;

    [Field]
    private Color _boxColor = Color.White;

    /// <summary>
    /// Null until the asset supplies it, because null! only silences the compiler.
    /// </summary>
    [Field]
    private StatTrackController _statTrackTemplate = null!;

    [Field]
    private Color _statTrackColor = Color.White;

    /// <summary>Shown until an item's picture has been loaded. Null shows nothing.</summary>
    [Field]
    private Texture? _previewLoadTexture;

    public Color CaseColor => _caseColor;
    public Color BoxColor => _boxColor;
    public StatTrackController StatTrackTemplate => _statTrackTemplate;
    public Color StatTrackColor => _statTrackColor;
    public Texture? PreviewLoadTexture => _previewLoadTexture;

    /// <summary>
    /// SkinValue.None falls to the last arm, so a definition whose rarity can't be read still gets
    /// a colour, white.
    /// </summary>
    public Color GetSkinValueColor(SkinValue value) =>
        value switch
        {
            SkinValue.Common => _commonColor,
            SkinValue.Uncommon => _uncommonColor,
            SkinValue.Rare => _rareColor,
            SkinValue.Epic => _epicColor,
            SkinValue.Legendary => _legendaryColor,
            SkinValue.Arcane => _arcaneColor,
            _ => Color.White,
        };
}
