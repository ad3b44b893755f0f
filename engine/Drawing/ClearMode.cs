namespace Korvanth.Engine;

/// <summary>What a camera draws before the scene.</summary>
public enum ClearMode
{
    /// <summary>The sky of the scene.</summary>
    Sky,

    /// <summary>A single colour.</summary>
    Color,

    /// <summary>Nothing, but the new objects cover the existing picture.</summary>
    Depth,

    /// <summary>Nothing. The new objects are added to the existing picture.</summary>
    Nothing,
}
