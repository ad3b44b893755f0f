using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Opens the pause screen, also with Escape if no other screen is open.</summary>
public sealed class PauseButton : GameButton, IPointerClick
{
    [Field]
    private Label _messagesCountText = null!;

    public Action? Clicked { get; set; }

    /// <summary>The number of unread messages from outside the match.</summary>
    public void SetUnreadCount(int count)
    {
        _messagesCountText.SceneObject.SetActive(count > 0);
        _messagesCountText.Text = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();

    protected override void OnFrame()
    {
        if (!Input.KeyUp(Key.Escape) || PlayerControls.Instance is not { IsBlocked: false })
            return;
        // Other screens must not react to the same key.
        Input.Use(Key.Escape);
        Clicked?.Invoke();
    }
}
