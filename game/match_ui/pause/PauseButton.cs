using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Opens the pause screen; so does Escape, while no other screen is open.</summary>
public sealed class PauseButton : GameButton, IPointerClick
{
    public Action? Clicked { get; set; }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();

    protected override void OnFrame()
    {
        if (!Input.KeyUp(Key.Escape) || PlayerControls.Instance is not { IsBlocked: false })
            return;
        // One key, one step.
        Input.Use(Key.Escape);
        Clicked?.Invoke();
    }
}
