/*
 * Presents a found match with a countdown, and replaces the confirm button with vote marks once
 * the local player has accepted. The search opens it with the match's data and reports each new
 * count through UpdateConfirmations. A click only runs ConfirmAction; the switch to the votes
 * follows when UpdateConfirmations or MarkConfirmed is called. The countdown is for display and
 * doesn't close the dialog at zero.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// Asks the player to accept a ranked match, then shows how many others have accepted it. There is no button to decline: the match is
/// cancelled when the time runs out.
/// </summary>
public sealed class RankedConfirmationDialog : PopupTabController<RankedConfirmationDialog>
{
    private const int MostPlayers = 10;

    private static readonly int _playTrigger = Animator.Hash("play");
    private static readonly int _canceledTrigger = Animator.Hash("canceled");
    private static readonly int _showTrigger = Animator.Hash("Show");

    [Field]
    private Label _titleText = null!;

    [Field]
    private SceneObject _votesContainer = null!;

    [Field]
    private RankedConfirmVote _voteTemplate = null!;

    [Field]
    private Animator _confirmButtonAnimator = null!;

    [Field]
    private Button _confirmButton = null!;

    [Field]
    private Label _confirmWaitLeftTimeText = null!;

    [Field]
    private Animator _animator = null!;

    /// <summary>Shrinks as the time runs out.</summary>
    [Field]
    private Image _timeBar = null!;

    [Field]
    private RawImage _levelPicture = null!;

    private ViewPool<RankedConfirmVote> _votes = null!;
    /// <summary>
    /// Null while the dialog is closed. OnOpen needs it, so the dialog has to be opened through the
    /// overload that takes a level name.
    /// </summary>
    private LevelDefinition? _level;
    private float _timeLimit;
    private int _playersCount = MostPlayers;
    private bool _localConfirmed;

    /// <summary>Runs when the player accepts. The search sets it.</summary>
    public Action? ConfirmAction { get; set; }

    /// <param name="timeLimit">In seconds.</param>
    public void Open(float timeLimit, string levelName, int playersCount)
    {
        (_playersCount, _timeLimit) = (playersCount, timeLimit);
        _level = LevelCatalog.GetLevel(levelName);
        // Comes last because OnOpen reads the fields set above.
        Open();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _votes = new ViewPool<RankedConfirmVote>(_voteTemplate, MostPlayers);
        // ConfirmAction is read at the moment of the click, so each search can set its own after
        // this subscription.
        _confirmButton.Clicked += () => ConfirmAction?.Invoke();
    }

    protected override void OnOpen()
    {
        _localConfirmed = false;
        _titleText.Text = $"{Texts.Get("RankedConfirmation/Competetive")}: {_level!.DisplayName}";
        _levelPicture.Texture = _level.FullScreenImage;
        _votesContainer.SetActive(false);
        _confirmButton.SceneObject.SetActive(true);
        _confirmButtonAnimator.SetTrigger(_playTrigger);
        _confirmWaitLeftTimeText.Enabled = true;
        _animator.SetTrigger(_showTrigger);
        UpdateConfirmations(0, isLocalAmongNew: false);
        StartRoutine(CountDown(_timeLimit));
        SoundManager.Instance.PlayCompetitiveConfirmDialogOpen();
        SoundManager.Instance.SetMatchFoundState();
        Device.Vibrate();
    }

    protected override void OnClose()
    {
        _confirmButtonAnimator.SetTrigger(_canceledTrigger);
        _level = null;
        // CountDown loops without an end of its own, so it has to be stopped here.
        StopAllRoutines();
        _votesContainer.SetActive(false);
    }

    /// <param name="isLocalAmongNew">True if this update contains the local player's own confirmation.</param>
    public void UpdateConfirmations(int confirmedCount, bool isLocalAmongNew)
    {
        // Counts that arrive before the player accepts aren't drawn. If three others accept first,
        // the player's own update comes with a count of 4 and draws four marks at once, without
        // animation. The next update, with 5, animates just the fifth, because SetConfirmed skips
        // unchanged marks.
        if (_localConfirmed)
            ShowVotes(confirmedCount, instant: false);
        if (!isLocalAmongNew)
        {
            SoundManager.Instance.PlayCompetitivePlayerConfirmed();
            return;
        }
        MarkConfirmed();
        ShowVotes(confirmedCount, instant: true);
    }

    /// <summary>
    /// Swaps the button for the votes but draws no marks, which is left to ShowVotes.
    /// </summary>
    public void MarkConfirmed()
    {
        _localConfirmed = true;
        _confirmButtonAnimator.SetTrigger(_canceledTrigger);
        _confirmButton.SceneObject.SetActive(false);
        _votesContainer.SetActive(true);
    }

    /// <summary>
    /// Shows how many players have accepted, not who: with 10 players and a count of 4, the first
    /// four marks are confirmed. Resetting the counter reuses the marks of the last call, and
    /// HideUnused removes those left over from a larger match.
    /// </summary>
    private void ShowVotes(int confirmedCount, bool instant)
    {
        _votes.ResetCounter();
        for (var i = 0; i < _playersCount; i++)
            _votes.Get().SetConfirmed(i < confirmedCount, instant);
        _votes.HideUnused();
    }

    private IEnumerator CountDown(float left)
    {
        while (true)
        {
            _confirmWaitLeftTimeText.Text = StringUtils.FormatTwoDigit(left);
            // The bar goes from 1 to 0: with a limit of 20 seconds and 5 left, it is a quarter
            // full.
            _timeBar.Fill = left / _timeLimit;
            yield return null;
            // Time can run on until the dialog is closed, so the value is held at zero to keep the
            // text and the bar from going negative.
            left = MathF.Max(0, left - Time.Delta);
        }
    }
}
