namespace Korvanth.Vashmere.UI;

/// <summary>One entry of a <see cref="PopupMenu"/>.</summary>
public class PopupMenuItem
{
    public string Text { get; set; } = "";
    public Sprite? Icon { get; set; }
}
