namespace Korvanth.Vashmere.UI;

public enum PopupType
{
    /// <summary>Hides the screen below.</summary>
    Fullscreen,

    /// <summary>Covers the screen, but leaves it visible.</summary>
    FullscreenTransparent,

    /// <summary>A card over the screen; with a close button a click beside it closes it.</summary>
    NotFullscreen,
}
