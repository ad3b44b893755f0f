using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>A place for a sticker on a weapon, which the player can select.</summary>
public sealed class StickerPoint : View
{
    [Field]
    private Button _navigateButton = null!;

    [Field]
    private Image _stickerImage = null!;

    /// <summary>The colour of a sticker that is on the weapon already.</summary>
    [Field]
    private Color _defaultColor = Color.White;

    /// <summary>The colour of the sticker that is being added or removed.</summary>
    [Field]
    private Color _applyColor = Color.White;

    /// <summary>Marks the selected place.</summary>
    [Field]
    private SceneObject? _chosen;

    /// <summary>The number of the place, from 1.</summary>
    public byte Position { get; set; }
    public Action<StickerPoint>? Clicked { get; set; }

    protected override void OnCreated() => _navigateButton.Clicked += () => Clicked?.Invoke(this);

    public void SetSticker(StickerDefinition sticker, bool highlighted)
    {
        _stickerImage.Sprite = sticker.Icon;
        _stickerImage.Color = highlighted ? _applyColor : _defaultColor;
        _stickerImage.SceneObject.SetActive(true);
    }

    public void Clear() => _stickerImage.SceneObject.SetActive(false);

    public void SetChosen(bool chosen)
    {
        if (_chosen != null)
            _chosen.SetActive(chosen);
    }
}
