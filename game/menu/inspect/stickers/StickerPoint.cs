using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>One of the places for stickers on a weapon, to be chosen.</summary>
public sealed class StickerPoint : View
{
    [Field]
    private Button _navigateButton = null!;

    [Field]
    private Image _stickerImage = null!;

    /// <summary>Of a sticker that lies there already.</summary>
    [Field]
    private Color _defaultColor = Color.White;

    /// <summary>Of the sticker that would be put there, or taken off.</summary>
    [Field]
    private Color _applyColor = Color.White;

    /// <summary>The rim round the chosen place.</summary>
    [Field]
    private SceneObject? _chosen;

    /// <summary>From 1.</summary>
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
