/*
 * Turns the touch callbacks of a zone into press, hold and release events and a state that can be
 * polled. IsPressed changes before each event is raised, so a handler already reads the new value.
 */
namespace Korvanth.Vashmere.Controls;

public class InteractableButton : InteractableZone
{
    public event Action? Pressed;

    /// <summary>Raised every frame while the button is pressed.</summary>
    public event Action? Held;
    public event Action? Released;

    public bool IsPressed { get; private set; }

    protected override void OnTouchBegan(TouchPoint touch)
    {
        IsPressed = true;
        Pressed?.Invoke();
    }

    protected override void OnTouchMoved(TouchPoint touch)
    {
        IsPressed = true;
        Held?.Invoke();
    }

    protected override void OnTouchEnded(TouchPoint touch)
    {
        IsPressed = false;
        Released?.Invoke();
    }
}
