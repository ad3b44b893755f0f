namespace Korvanth.Vashmere.Player;

/// <summary>How a player is shown.</summary>
public enum ViewMode
{
    None,

    /// <summary>First-person view: only arms and weapon.</summary>
    FPS,

    /// <summary>The whole character, as others see it.</summary>
    TPS,
}

/// <summary>Whether another player is visible or hidden behind walls.</summary>
public enum Visibility
{
    None,
    Invisible,
    Visible,
}
