using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The choice of a mode and its maps.</summary>
public sealed class GameModeSelectController : OverlayTabController<GameModeSelectController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
