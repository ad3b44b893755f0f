using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows a still picture after the player's death.</summary>
public sealed class ScreenshotView : View
{
    [Field]
    private RawImage _rawImage = null!;

    private bool _isDetached;

    public RawImage RawImage => _rawImage;

    /// <summary>Moves it out of its parent, so that it is no longer hidden together with it.</summary>
    public void Detach()
    {
        if (_isDetached)
            return;
        _isDetached = true;
        var parent = Transform.Parent!;
        var place = parent.SiblingIndex;
        Transform.SetParent(parent.Parent, keepWorld: true);
        Transform.SiblingIndex = place;
    }
}
