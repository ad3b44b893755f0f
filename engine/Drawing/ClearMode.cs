namespace Korvanth.Engine;

/// <summary>What a camera does with the picture that is there before it draws.</summary>
public enum ClearMode
{
    /// <summary>The scene's sky is behind everything.</summary>
    Sky,

    /// <summary>One colour is.</summary>
    Color,

    /// <summary>It draws over the picture; nothing in there can hide what it draws.</summary>
    Depth,

    /// <summary>It draws into the picture.</summary>
    Nothing,
}
