using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Items;

/// <summary>A small picture on an item's cell: a sticker or a charm that it carries.</summary>
public sealed class IconMarker : View
{
    [Field]
    private Image _image = null!;

    public void SetIcon(Sprite icon) => _image.Sprite = icon;
}
