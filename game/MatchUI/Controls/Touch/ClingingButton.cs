/*
 * Reports a button as on either while a finger holds it or, in Toggle mode, from one press to the
 * next. Each press flips _isLatched in both modes, but IsActive reads it only in Toggle mode.
 * IsActive also redraws the two images, so polling it keeps the picture in step with a held
 * button.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Controls;

/// <summary>A button that can stay pressed after the finger is lifted, depending on the player's settings.</summary>
public sealed class ClingingButton : ControlButton
{
    [Field]
    private Graphic _clickedImage = null!;

    [Field]
    private Graphic _unclickedImage = null!;

    private ButtonMode _mode;
    private bool _isLatched;

    public bool IsActive()
    {
        var isOn = _mode == ButtonMode.Toggle ? _isLatched : IsPressed;
        ShowState(isOn);
        return isOn;
    }

    public void SetMode(ButtonMode mode)
    {
        _mode = mode;
        // Without this, presses made in the old mode could count as on in the new one.
        ResetLatch();
    }

    public void ResetLatch()
    {
        _isLatched = false;
        ShowState(false);
    }

    protected override void OnInitialize()
    {
        Pressed += () => ShowState(_isLatched = !_isLatched);
        ShowState(false);
    }

    public override void SetPlayer(PlayerController? player) => SetShown(player != null && player.IsMine);

    public override void UpdateView(PlayerController player) { }

    private void ShowState(bool isOn) => (_clickedImage.Enabled, _unclickedImage.Enabled) = (isOn, !isOn);
}
