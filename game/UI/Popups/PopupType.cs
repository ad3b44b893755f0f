namespace Korvanth.Vashmere.UI;

public enum PopupType
{
    /// <summary>Hides the screen below.</summary>
    Fullscreen,

    /// <summary>Covers the screen, but leaves it visible.</summary>
    FullscreenTransparent,

    /// <summary>A card on top of the screen. If it has a close button, a click beside the card also closes it.</summary>
    NotFullscreen,
}
