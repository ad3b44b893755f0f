using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Opens the pause screen, like Escape while no other screen is open.</summary>
public sealed class PauseButton : GameButton, IPointerClick
{
    [Field]
    private Label _messagesCountText = null!;

    public Action? Clicked { get; set; }

    /// <summary>Shows the number of unread messages from outside the match.</summary>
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
        // Make sure that no other screen handles the same key press.
        Input.Use(Key.Escape);
        Clicked?.Invoke();
    }
}
