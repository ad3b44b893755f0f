using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Tells the player that the connection is lost, and how long the game will try to restore it.</summary>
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
