namespace Korvanth.Engine;

/// <summary>An area that players click, or choose with the keyboard.</summary>
public class Button : Control, IPointerClick
{
    /// <summary>Called when the button was pressed and released. It must be interactable at both times.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (TakesClick)
            Clicked?.Invoke();
    }

    /// <summary>Acts like a click. Used for keys.</summary>
    public void Click()
    {
        if (IsInteractable && Running)
            Clicked?.Invoke();
    }
}
