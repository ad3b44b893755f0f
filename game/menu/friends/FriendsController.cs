using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>The player's party, friends and requests.</summary>
public sealed class FriendsController : TabController<FriendsController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
