namespace Korvanth.Engine;

public class Button : Control, IPointerClick
{
    /// <summary>Pressed and released on it. Whether it is interactable counts at the release.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (IsInteractable)
            Clicked?.Invoke();
    }

    /// <summary>Does what a click does: for keys.</summary>
    public void Click()
    {
        if (IsInteractable && Running)
            Clicked?.Invoke();
    }
}
