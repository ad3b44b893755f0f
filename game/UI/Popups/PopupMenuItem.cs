namespace Korvanth.Vashmere.UI;

/// <summary>An entry of a <see cref="PopupMenu"/>.</summary>
public class PopupMenuItem
{
    public string Text { get; set; } = "";
    public Sprite? Icon { get; set; }
}
