using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The player's clan, or the way into one.</summary>
public sealed class ClanController : TabController<ClanController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
