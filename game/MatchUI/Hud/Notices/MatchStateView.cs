namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// Shows an announcement in large letters for a while, optionally with a countdown. A new announcement replaces the previous one.
/// </summary>
public sealed class MatchStateView : GameHudView
{
    private const float ShortestDuration = 2;

    /// <summary>How long an announcement is shown, in seconds. The next number is how long it fades.</summary>
    private const float NoticeDuration = 6;
    private const float HideDuration = 1;

    private static readonly int _show = Animator.Hash("Show");
    private static readonly int _hide = Animator.Hash("Hide");

    [Field]
    private TimedText _text = null!;

    [Field]
    private Label _goalText = null!;

    /// <summary>How the match is won. It is shown below the announcement that the match has started.</summary>
    public string Goal { get; set; } = "";

    /// <param name="duration">In seconds.</param>
    public void Show(string text, float duration, bool showCountdown)
    {
        Show();
        _goalText.SceneObject.SetActive(false);
        _text.Text = text;
        Animator!.SetTrigger(_show);
        StopAllRoutines();
        StartRoutine(Announce(text, Math.Max(ShortestDuration, duration), showCountdown));
    }

    public void ShowMatchStarted()
    {
        ShowTask(Texts.Get("GameState/MatchStarted"), Goal);
        SoundManager.Instance.PlayMatchStarted();
    }

    public void ShowLastRoundOfHalf(string task)
    {
        ShowTask(Texts.Get("GameState/LastRoundOfHalf"), task);
        SoundManager.Instance.PlayFinalRound();
    }

    public void ShowFinalRound(string task)
    {
        ShowTask(Texts.Get("GameState/FinalRound"), task);
        SoundManager.Instance.PlayFinalRound();
    }

    /// <summary>Announces something together with what the player should do now.</summary>
    public void ShowTask(string text, string task)
    {
        Show(text, NoticeDuration, showCountdown: false);
        _goalText.Text = task;
        _goalText.SceneObject.SetActive(task.Length > 0);
    }

    /// <summary>Fades out.</summary>
    public override void Hide()
    {
        if (!IsVisible)
            return;
        StopAllRoutines();
        StartRoutine(Go());
    }

    private IEnumerator Announce(string text, float seconds, bool showCountdown)
    {
        if (!showCountdown)
            yield return new WaitSeconds(seconds - HideDuration);
        for (; showCountdown && seconds > 0; seconds--)
        {
            _text.Text = $"{text} {StringUtils.FormatTwoDigit(seconds)}";
            yield return new WaitSeconds(1);
        }
        yield return Go();
    }

    private IEnumerator Go()
    {
        Animator!.SetTrigger(_hide);
        yield return new WaitSeconds(HideDuration);
        base.Hide();
    }
}
