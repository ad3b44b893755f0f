using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Opens the buy screen and shows how long players can still buy. Its key opens the screen while it is held.</summary>
public sealed class WeaponBuyButton : GameButton, IPointerClick
{
    [Field]
    private Label _text = null!;

    private int _shownSeconds = -1;

    public Action? Clicked { get; set; }

    public void SetTimeLeft(float time)
    {
        var seconds = (int)time;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _text.Text = $"{Texts.Get("WeaponBuyHud/Title")} {seconds / 60}:{seconds % 60:00}";
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();

    protected override void OnFrame()
    {
        // Behind another screen, the number keys would buy weapons unseen.
        if (PlayerControls.Instance is not { IsBlocked: true } && (Keys.Held(GameKey.Buy) || Keys.Down(GameKey.Buy)))
            Clicked?.Invoke();
    }
}
