/*
 * Ties one inventory id to a clickable tile and keeps the name, value and color that the info
 * panel reads. Initialize has to run first: it derives the two looks from the background color set
 * in the scene, then replaces the texts with those of the item definition. Clicks are just passed
 * on, and the listener decides when to call Select or Deselect.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>An item in a pack for ranked players.</summary>
public sealed class CompetitivePackItem : View, IPointerClick
{
    private static readonly Log _log = Log.GetLogger(nameof(CompetitivePackItem));

    [Field]
    private Label _itemNameText = null!;

    [Field]
    private InventoryPreviewImage _itemImage = null!;

    [Field]
    private Panel _backgroundImage = null!;

    [Field]
    private InventoryId _id;

    private Color _selectedNameColor,
        _normalNameColor,
        _selectedBackgroundColor,
        _normalBackgroundColor;

    public Action<CompetitivePackItem>? Clicked { get; set; }
    public InventoryId Id => _id;
    public bool IsSelected { get; private set; }

    /// <summary>The name as rich text, with "StatTrack" in front of it if the skin counts kills.</summary>
    public string FullName { get; private set; } = "";
    public string ValueText { get; private set; } = "";
    public Color ValueColor { get; private set; } = Color.White;

    public void Initialize(Color selectedNameColor, Color normalNameColor)
    {
        (_selectedNameColor, _normalNameColor) = (selectedNameColor, normalNameColor);
        // Both backgrounds share the scene's color and differ in opacity: 0 hides the panel, 0.2
        // tints it for the selected item.
        _normalBackgroundColor = _backgroundImage.Color.WithAlpha(0);
        _selectedBackgroundColor = _backgroundImage.Color.WithAlpha(0.2f);
        // Serves as a fallback: if the id has no definition, the method returns early and the tile
        // keeps this name, an empty value text and white.
        FullName = _itemNameText.Text;
        // Applies the normal look, so it has to come after the four colors are set.
        Deselect();
        if (!InventoryManager.Instance.HasDefinition(_id))
        {
            _log.Error($"Have no item with id={(int)_id}", this);
            return;
        }
        var definition = InventoryManager.Instance.GetItemDefinition((int)_id);
        _itemNameText.Text = definition.DisplayName;
        _itemImage.ShowDefinitionPreview(definition);
        FullName = InventoryManager.Instance.GetFullDisplayName(definition);
        // An item without a skin value keeps the empty text. Otherwise the value's name is put in
        // capitals, such as "LEGENDARY".
        if (definition.GetSkinValue() is var value and not SkinValue.None)
            ValueText = value.ToString().ToUpperInvariant();
        ValueColor = InventoryManager.Instance.GetItemColor(definition);
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke(this);

    public void Select() => Show(true, _selectedBackgroundColor, _selectedNameColor);

    public void Deselect() => Show(false, _normalBackgroundColor, _normalNameColor);

    private void Show(bool selected, Color background, Color name) =>
        (IsSelected, _backgroundImage.Color, _itemNameText.Color) = (selected, background, name);
}
