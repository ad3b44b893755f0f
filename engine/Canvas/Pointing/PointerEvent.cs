namespace Korvanth.Engine;

/// <param name="Position">Virtual pixels from the lower left corner.</param>
/// <param name="Delta">Since the last frame.</param>
/// <param name="Scroll">Notches of the wheel; away from the hand is positive.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta = default, float Scroll = 0);

// An event goes to the topmost graphic that takes the pointer, from there up to the first object that handles its kind, and there to
// all its handlers.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>Goes to the object that was pressed, wherever the pointer is now.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same object.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>The pointer has come over the object or something below it, or has left them.</summary>
public interface IHover
{
    void OnHover(bool over);
}

public interface IDragStart
{
    void OnDragStart(PointerEvent e);
}

public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IDragEnd
{
    void OnDragEnd(PointerEvent e);
}

public interface IScroll
{
    void OnScroll(PointerEvent e);
}

public interface ISelect
{
    void OnSelect();
}

public interface IDeselect
{
    void OnDeselect();
}
