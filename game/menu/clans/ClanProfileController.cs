/*
 * Gives clan profiles an overlay tab of their own, with nothing extra done on opening or closing.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Any clan's profile.</summary>
public sealed class ClanProfileController : OverlayTabController<ClanProfileController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
