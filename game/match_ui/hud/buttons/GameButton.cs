using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A button beside the picture of a match. What it does while it is held is its owner's.</summary>
public class GameButton : View, IPointerDown, IPointerUp
{
    public Action? Down { get; set; }
    public Action? Up { get; set; }

    public void OnPointerDown(PointerEvent e) => Down?.Invoke();

    public void OnPointerUp(PointerEvent e) => Up?.Invoke();
}
