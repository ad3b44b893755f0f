namespace Korvanth.Engine;

/// <summary>An area that players click, or choose with the keyboard.</summary>
public class Button : Control, IPointerClick
{
    /// <summary>Called when the button was pressed and released. It must be interactable at both times.</summary>
    public Action? Clicked { get; set; }

    /// <summary>
    /// Set this if players click quickly although each click changes the text, as on a switch, or puts the next item in this place, as in a list
    /// from which clicks remove items. Otherwise, the second click of a double click would be ignored.
    /// </summary>
    public bool IsInSeries;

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
