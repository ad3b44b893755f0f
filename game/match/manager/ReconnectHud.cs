using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Says that the line to the match is lost, and how much longer we try to get it back.</summary>
public sealed class ReconnectHud : PopupController
{
    [Field]
    private Label _labelText = null!;

    [Field]
    private Label _timerText = null!;

    public void Show(DisconnectCause cause, float timeout)
    {
        _labelText.Text = $"{Texts.Get("Dialogs/TryingToReconnect")}({cause})";
        Open();
        StartRoutine(CountDown(timeout));
    }

    private IEnumerator CountDown(float timeout)
    {
        var start = Time.Now;
        while (IsOpened)
        {
            _timerText.Text = StringUtils.FormatTwoDigit(Math.Max(0, timeout - (Time.Now - start)));
            yield return new WaitSeconds(1);
        }
    }
}
