using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Items;

/// <summary>A small icon on an item's cell, for a sticker or a charm on the item.</summary>
public sealed class IconMarker : View
{
    [Field]
    private Image _image = null!;

    public void SetIcon(Sprite icon) => _image.Sprite = icon;
}
