using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Where the player chooses what to play, and starts it.</summary>
public sealed class PlayController : TabController<PlayController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
