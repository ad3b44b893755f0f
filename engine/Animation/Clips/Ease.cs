namespace Korvanth.Engine.Animation;

/// <summary>The interpolation towards the next key.</summary>
public enum Ease
{
    /// <summary>A smooth curve through the keys that never overshoots.</summary>
    Smooth,

    /// <summary>Starts fast and slows down, like a hand or a spring.</summary>
    Fast,

    /// <summary>Accelerates and stops suddenly, like a blow.</summary>
    Slow,

    /// <summary>Overshoots a little and returns.</summary>
    Over,
    Line,

    /// <summary>Keeps the value and jumps at the key.</summary>
    Step,
}
