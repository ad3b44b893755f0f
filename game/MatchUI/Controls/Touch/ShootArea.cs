/*
 * Keeps a flag that is true from the start of a touch to its end, which TouchController polls to
 * fire.
 */
namespace Korvanth.Vashmere.Controls;

/// <summary>Fires as long as a finger touches it.</summary>
public sealed class ShootArea : InteractableZone
{
    public bool IsPressed { get; private set; }

    protected override void OnTouchBegan(TouchPoint touch) => IsPressed = true;

    protected override void OnTouchMoved(TouchPoint touch) => IsPressed = true;

    protected override void OnTouchEnded(TouchPoint touch) => IsPressed = false;
}
