/*
 * Adds nothing to its base class on opening or closing, as both hooks are empty.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Another player's profile.</summary>
public sealed class FriendProfileController : OverlayTabController<FriendProfileController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
