namespace Korvanth.Engine;

/// <param name="Position">Virtual pixels from the lower left corner.</param>
/// <param name="Delta">The movement since the last frame.</param>
/// <param name="Scroll">Notches of the wheel. Positive away from the user.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta = default, float Scroll = 0);

// Events go to the topmost graphic under the pointer, then up to the first object that handles them, and there to all its components.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>Sent to the pressed object, wherever the pointer is now.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>The pointer was pressed and released on the same object.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>The pointer has entered or left the object and everything below it.</summary>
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
