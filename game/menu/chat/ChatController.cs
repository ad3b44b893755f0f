using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>Talks with friends, the clan and everybody.</summary>
public sealed class ChatController : OverlayTabController<ChatController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
