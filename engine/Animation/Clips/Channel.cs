namespace Korvanth.Engine.Animation;

/// <summary>What a clip can animate, and the index of its first number.</summary>
internal enum Channel
{
    /// <summary>The offset x y z from the resting position, in metres or canvas units.</summary>
    Move = 0,

    /// <summary>Yaw, pitch and roll relative to the resting rotation. Canvases only use the roll.</summary>
    Turn = 3,
    Scale = 6,

    /// <summary>Horizontal scale only.</summary>
    Stretch = 7,

    /// <summary>The width and height of a rectangle.</summary>
    Size = 8,
    Alpha = 10,
    Glow = 11,
    Fill = 12,
    Color = 13,
    Active = 17,

    /// <summary>The value of a parameter.</summary>
    Value = 18,
}
