using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>Two numbers of a drill with their labels.</summary>
public readonly record struct ModeInfo(string LeftLabel, string LeftValue, string RightLabel, string RightValue);

/// <summary>The panel above the lane. It shows the progress of the drill, a countdown or the result.</summary>
public sealed class AimModeInfoView : Component
{
    [Field]
    private Label leftLabelText = null!;

    [Field]
    private Label rightLabelText = null!;

    [Field]
    private Label leftValueText = null!;

    [Field]
    private Label rightValueText = null!;

    [Field]
    private TextView timerView = null!;

    /// <summary>The numbers. They are hidden during the countdown.</summary>
    [Field]
    private SceneObject _numbers = null!;

    public void ShowInfo(ModeInfo info)
    {
        (leftLabelText.Text, leftValueText.Text) = (info.LeftLabel, info.LeftValue);
        (rightLabelText.Text, rightValueText.Text) = (info.RightLabel, info.RightValue);
        ShowTimer(false);
    }

    public void ShowTimerText(string text)
    {
        timerView.SetText(text);
        ShowTimer(true);
    }

    private void ShowTimer(bool isShown)
    {
        timerView.SetVisible(isShown);
        _numbers.SetActive(!isShown);
    }
}
