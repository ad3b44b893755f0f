namespace Korvanth.Tests;

/// <summary>The mouse and keyboard of a client. Input takes effect in the next frame.</summary>
public sealed class ClientInput(Client client)
{
    private InputState State => client.Do(() => InputState.Current);

    public void Press(Key key) => State.Press(key);

    public void Release(Key key) => State.Release(key);

    /// <summary>Presses and releases a key within one frame.</summary>
    public void Tap(Key key)
    {
        Press(key);
        Release(key);
    }

    /// <summary>Clicks the middle of something on a canvas.</summary>
    public void Click(Component target) =>
        client.Do(() =>
        {
            var corners = target.SceneObject.GetComponent<CanvasRect>()!.WorldCorners;
            var middle = (corners[0] + corners[2]) / 2;
            Click(middle.X, middle.Y);
        });

    /// <summary>Whether something on a canvas is in front of everything else in its middle.</summary>
    public bool IsInFront(Component target) =>
        client.Do(() =>
        {
            var corners = target.CanvasRect.WorldCorners;
            var middle = (corners[0] + corners[2]) / 2;
            return Picking.At(CanvasWorld.Current, new(middle.X, middle.Y)) == target.Transform;
        });

    /// <summary>Clicks a point in virtual pixels, counted from the lower left corner.</summary>
    public void Click(float x, float y)
    {
        PointTo(x, y);
        State.Press(0);
        State.Release(0);
    }

    /// <inheritdoc cref="Click(float, float)"/>
    public void PointTo(float x, float y) => State.PointTo(new(x, y));

    /// <summary>Moves the mouse by a number of pixels, which turns the player's view.</summary>
    public void Move(float x, float y) => State.Move(new(x, y));

    public void PressMouse(int button) => State.Press(button);

    public void ReleaseMouse(int button) => State.Release(button);

    public void Type(string text) => State.Type(text);

    public void Touch(int finger, float x, float y) => State.Touch(finger, new(x, y));

    public void Lift(int finger) => State.Lift(finger);
}
