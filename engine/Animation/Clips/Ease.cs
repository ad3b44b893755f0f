namespace Korvanth.Engine.Animation;

/// <summary>How a handle travels to its next key.</summary>
public enum Ease
{
    /// <summary>A curve through the keys that never overshoots.</summary>
    Smooth,

    /// <summary>Leaves at once, arrives softly: what a hand or a spring does.</summary>
    Fast,

    /// <summary>Gathers speed and stops dead: a strike, a magazine hitting its seat.</summary>
    Slow,

    /// <summary>Runs a little past and settles.</summary>
    Over,
    Line,

    /// <summary>Stays, then jumps.</summary>
    Step,
}
