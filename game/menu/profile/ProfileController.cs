using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>The player's own profile and statistics.</summary>
public sealed class ProfileController : TabController<ProfileController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
