namespace Korvanth.Engine.Animation;

/// <summary>What a clip can change about a part, and where each begins in the part's numbers.</summary>
internal enum Channel
{
    /// <summary>x y z from where the part rests: metres, or units of a canvas.</summary>
    Move = 0,

    /// <summary>Yaw, pitch, roll against how it rests; a canvas knows only the last.</summary>
    Turn = 3,
    Scale = 6,

    /// <summary>Across only.</summary>
    Stretch = 7,

    /// <summary>Width and height of a rectangle.</summary>
    Size = 8,
    Alpha = 10,
    Glow = 11,
    Fill = 12,
    Color = 13,
    Active = 17,

    /// <summary>Of a parameter of the graph.</summary>
    Value = 18,
}
