/*
 * Compares the content's width and X on each frame with the values stored by the last Fit, and
 * resizes the side bar again only when one has moved by at least Noticeable.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Keeps the side bar as wide as the free space to the left of the content.</summary>
public sealed class SideBarScaler : Component
{
    private const float Gap = 4;
    private const float Noticeable = 0.1f;

    [Field]
    private CanvasRect _sideBar = null!;

    [Field]
    private CanvasRect _content = null!;

    private float _lastContentWidth;
    private float _lastContentX;

    protected override void OnStarted() => Fit();

    protected override void OnFrame()
    {
        if (
            MathF.Abs(_content.Rect.Width - _lastContentWidth) >= Noticeable
            || MathF.Abs(_content.LocalPosition.X - _lastContentX) >= Noticeable
        )
            Fit();
    }

    private void Fit()
    {
        (_lastContentWidth, _lastContentX) = (_content.Rect.Width, _content.LocalPosition.X);
        var toLeft = ((CanvasRect)_sideBar.Parent!).Rect.Width / 2;
        // With a parent 1000 wide, toLeft is 500. Content 600 wide at X 100 then gives 100 - 300 -
        // 4 + 500 = 296, and the bar's X becomes 148 - 500 = -352.
        var width = MathF.Abs(_lastContentX - _lastContentWidth / 2 - Gap + toLeft);
        _sideBar.SizeDelta = new(width, 0);
        _sideBar.LocalPosition = _sideBar.LocalPosition with { X = MathF.Round(width / 2) - toLeft };
    }
}
