namespace Korvanth.Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
}

/// <summary>A touch on the screen.</summary>
/// <param name="Finger">The same value from the beginning to the end of a touch.</param>
public readonly record struct Touch(int Finger, Vector2 Position, TouchPhase Phase);
