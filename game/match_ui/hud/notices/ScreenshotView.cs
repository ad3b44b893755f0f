using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The picture that stands still when the player has died.</summary>
public sealed class ScreenshotView : View
{
    [Field]
    private RawImage _rawImage = null!;

    private bool _isDetached;

    public RawImage RawImage => _rawImage;

    /// <summary>It takes its parent's place, and is no longer hidden with it.</summary>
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
