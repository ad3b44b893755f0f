namespace Korvanth.Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
}

/// <summary>A real finger on the screen.</summary>
/// <param name="Finger">Stays the same from its touch down to its release.</param>
public readonly record struct Touch(int Finger, Vector2 Position, TouchPhase Phase);
