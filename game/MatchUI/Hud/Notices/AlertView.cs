/*
 * Shows a title and a message, and hides itself through a routine after _time seconds. Each new
 * notice stops the routine of the previous one, so it stays for its full time.
 */
namespace Korvanth.Vashmere.Game.UI;

/// <summary>A notice with two lines that disappears after a while.</summary>
public sealed class AlertView : GameHudView
{
    private static readonly int _show = Animator.Hash("show");

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _messageText = null!;

    /// <summary>In seconds.</summary>
    [Field]
    private float _time = 4;

    private string _defaultTitle = "";

    protected override void OnInit()
    {
        base.OnInit();
        _defaultTitle = Texts.Get("Common/Attention").ToUpper();
        _titleText.Text = _defaultTitle;
    }

    public void Show(string title, string message)
    {
        StopAllRoutines();
        Show();
        // Set even if the notice was already visible, when Show() returns early. Otherwise Show()
        // has just enabled the animator.
        if (Animator != null)
            Animator.SetTrigger(_show);
        _titleText.Text = title;
        _messageText.Text = message;
        StartRoutine(HideLater());
    }

    public void Show(string message) => Show(_defaultTitle, message);

    private IEnumerator HideLater()
    {
        yield return new WaitSeconds(_time);
        Hide();
    }
}
