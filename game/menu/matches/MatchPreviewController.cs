using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>One match of the past, with all its players.</summary>
public sealed class MatchPreviewController : OverlayTabController<MatchPreviewController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
