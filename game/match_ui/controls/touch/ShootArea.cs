namespace Korvanth.Vashmere.Controls;

/// <summary>Fires while a finger that has touched the area first stays on it.</summary>
public sealed class ShootArea : InteractableZone
{
    public bool IsPressed { get; private set; }

    protected override void OnTouchBegan(TouchPoint touch) => IsPressed = true;

    protected override void OnTouchMoved(TouchPoint touch) => IsPressed = true;

    protected override void OnTouchEnded(TouchPoint touch) => IsPressed = false;
}
