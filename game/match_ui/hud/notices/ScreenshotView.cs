using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The last picture of a dead player's view.</summary>
public sealed class ScreenshotView : View
{
    [Field]
    private RawImage _rawImage = null!;

    private bool _isDetached;

    public RawImage RawImage => _rawImage;

    /// <summary>Moves the picture up to its parent's level, so that it is not hidden with the parent.</summary>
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
