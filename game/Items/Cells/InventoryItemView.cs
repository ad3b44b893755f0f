using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// The cell of an item in any list, with its picture, name, rarity, stickers and charm. All optional parts can be left out in the content.
/// </summary>
public class InventoryItemView : View, IPointerClick
{
    [Field]
    private InventoryPreviewImage _previewImage = null!;

    [Field]
    private Panel _colorPanel = null!;

    /// <summary>Has the same colour as the panel.</summary>
    [Field]
    private CanvasGroup? _glow;

    [Field]
    private Label? _nameText;

    /// <summary>Shows the weapon of a skin, or the kind of another item. If it exists, the name does not repeat the weapon.</summary>
    [Field]
    private Label? _familyText;

    [Field]
    private IconMarker? _charmMarker;

    [Field]
    private SceneObject? _statTrackMarker;

    /// <summary>The template for the icons of the item's stickers.</summary>
    [Field]
    private IconMarker? _stickerMarker;

    private ViewPool<IconMarker>? _stickerMarkers;

    /// <summary>Receives the cell's <see cref="Tag"/>.</summary>
    public Action<PointerEvent, object?>? Clicked { get; set; }
    public object? Tag { get; set; }

    public RawImage PreviewRawImage => _previewImage.RawImage;

    public Color PanelColor
    {
        get => _colorPanel.Color;
        set
        {
            _colorPanel.Color = value;
            if (_glow != null)
                _glow.Color = value;
        }
    }

    private static InventoryManager Manager => InventoryManager.Instance;

    protected override void OnCreated() => EnsureStickerMarkers();

    private void EnsureStickerMarkers()
    {
        if (_stickerMarkers == null && _stickerMarker != null)
            _stickerMarkers = new(_stickerMarker, InventoryManager.StickerMaxCount);
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        Clicked?.Invoke(e, Tag);
        // In a list, the row already plays the sound.
        if (GetComponent<ScrollViewRow>() == null)
            SoundManager.Instance.PlayClick();
    }

    public virtual void Bind(ZenkInventoryItem item)
    {
        EnsureStickerMarkers();
        BindDefinition(item.Definition!);
        ShowStickers(item);
        if (_charmMarker != null)
            ShowCharm(_charmMarker, item.ItemProperties.GetCharmId());
    }

    public virtual void BindDefinition(ZenkInventoryItemDefinition definition)
    {
        PanelColor = Manager.GetItemColor(definition);
        ShowName(definition);
        _previewImage.ShowDefinitionPreview(definition);
        if (_statTrackMarker != null)
            _statTrackMarker.SetActive(Manager.IsStatTrack(definition.Id));
    }

    public void SetName(string text)
    {
        if (_nameText != null)
            _nameText.Text = text;
    }

    private void ShowName(ZenkInventoryItemDefinition definition)
    {
        if (_familyText == null)
        {
            SetName(definition.DisplayName);
            return;
        }
        _familyText.Text = ItemFamily.Of(definition);
        SetName(ItemFamily.NameWithin(definition));
    }

    private void ShowStickers(ZenkInventoryItem item)
    {
        if (_stickerMarkers == null)
            return;
        _stickerMarkers.ResetCounter();
        foreach (var sticker in Manager.GetStickerProperties(item).Values)
            if (_stickerMarkers.HasAvailable)
                _stickerMarkers.Get().SetIcon(sticker.Icon);
        _stickerMarkers.HideUnused();
    }

    private static void ShowCharm(IconMarker marker, int charmId)
    {
        if (charmId > 0)
            marker.SetIcon(Manager.GetCharmDefinition(charmId).Icon);
        marker.SetVisible(charmId > 0);
    }
}
