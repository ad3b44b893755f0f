using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows the countdown to the next match.</summary>
public sealed class WaitForNextGameView : View
{
    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _timeLeftText = null!;

    /// <summary>Plays a rewarded video. Only visible if one is available.</summary>
    [Field]
    private Button _bonusButton = null!;

    public Button BonusButton => _bonusButton;

    public void SetTitle(string text) => _titleText.Text = text;

    public void SetTimeLeft(double seconds) => _timeLeftText.Text = StringUtils.FormatTwoDigit(seconds);

    public void HideTimeLeft() => _timeLeftText.SceneObject.SetActive(false);
}
