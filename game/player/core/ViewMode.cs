namespace Korvanth.Vashmere.Player;

/// <summary>Through whose eyes a player is shown.</summary>
public enum ViewMode
{
    None,

    /// <summary>First-person: only arms and weapon.</summary>
    FPS,

    /// <summary>Those of others: the whole character.</summary>
    TPS,
}

/// <summary>Whether another player is shown, or hidden by walls.</summary>
public enum Visibility
{
    None,
    Invisible,
    Visible,
}
