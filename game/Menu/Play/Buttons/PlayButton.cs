/*
 * Drives a button with two states, idle and searching, for an owner that does the matchmaking
 * itself. An idle click settles the region, then the subclass's Play(region) settles the mode, and
 * PlayRequested carries both out. The owner is expected to answer with StartSearching, report
 * through OnMatchmakingProgress and end with StopSearching; a click in between only invokes
 * CancelAction. Initialize has to run first, since it connects the clicks and sets the idle look.
 * The animator follows _isSearching from OnFrame, not from the calls themselves.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Starts a search for a match. While the search runs, the button shows its progress and cancels it.</summary>
public abstract class PlayButton : View, IMatchmakingProgress
{
    private static readonly int _playTrigger = Animator.Hash("play");
    private static readonly int _canceledTrigger = Animator.Hash("canceled");

    [Field]
    private RegionLabel _regionLabel = null!;

    [Field]
    private StateLabel _stateLabel = null!;

    [Field]
    private PlayOptionsButton _playOptionsButton = null!;

    [Field]
    private Label _pastTimeText = null!;

    [Field]
    private Button _button = null!;

    [Field]
    private Label _buttonText = null!;

    [Field]
    private Animator _animator = null!;

    private bool _isSearching;

    /// <summary>The look that the animator has. It can't change while the page is closed.</summary>
    private bool _looksSearching;
    private double _searchStart;
    /// <summary>
    /// The second last written to the label. No elapsed time gives -1, so the first ShowPastTime of
    /// a search writes its 0 even if the last search also ended at 0.
    /// </summary>
    private int _shownSeconds = -1;

    public event Action<bool>? SearchingChanged;

    public Action<PhotonServer, PlayOptions>? PlayRequested { get; set; }
    public Action<PlayOptions>? PlayOptionsChanged { get; set; }
    public Action<PhotonServer>? RegionChanged { get; set; }

    /// <summary>Cancels the running search. The button keeps searching until <see cref="StopSearching"/> is called.</summary>
    public Action? CancelAction { get; set; }

    public bool IsSearching => _isSearching;

    protected RegionLabel RegionLabel => _regionLabel;
    public PlayOptionsButton OptionsButton => _playOptionsButton;

    /// <summary>Called once by the tab that owns the button.</summary>
    public virtual void Initialize()
    {
        _regionLabel.Clicked = OnRegionLabelClick;
        PrepareOptionsButton();
        _button.Clicked += OnClick;
        // StopSearching returns early when no search runs, so the flag is raised first to make it
        // set the idle texts and visibility. This also raises SearchingChanged(false) once.
        _isSearching = true;
        StopSearching();
    }

    protected abstract void PrepareOptionsButton();

    /// <summary>Starts a search in the region. Asks the player for the mode first if it isn't known.</summary>
    protected abstract void Play(PhotonServer region);

    protected void Play(PhotonServer region, PlayOptions options) => PlayRequested?.Invoke(region, options);

    protected void ApplyPlayOptions(PlayOptions options)
    {
        PlayOptionsChanged?.Invoke(options);
        SetPlayOptions(options);
    }

    public void SetRegion(PhotonServer? region) => _regionLabel.SetRegion(region);

    public void SetPlayOptions(PlayOptions? options) => _playOptionsButton.SetPlayOptions(options);

    public void SetPing(int ping) => _regionLabel.SetPing(ping);

    public void SetInteractable(bool interactable)
    {
        _regionLabel.Interactable = interactable;
        _playOptionsButton.Interactable = interactable;
        _button.Interactable = interactable;
    }

    public virtual void StartSearching(bool showState)
    {
        (_searchStart, _shownSeconds) = (Time.UnscaledNow, -1);
        _stateLabel.SetVisible(showState);
        _buttonText.Text = Texts.Get("Common/Cancel");
        _pastTimeText.SceneObject.SetActive(true);
        _isSearching = true;
        ShowPastTime();
        SearchingChanged?.Invoke(true);
        SoundManager.Instance.PlayPlayButton();
        SoundManager.Instance.SetGameSearchState();
    }

    public virtual void StopSearching()
    {
        if (!_isSearching)
            return;
        _isSearching = false;
        _pastTimeText.SceneObject.SetActive(false);
        _buttonText.Text = Texts.Get("Common/Play");
        _stateLabel.Hide();
        _regionLabel.HidePing();
        // Dropped with the search, so a later click can't cancel one that is over. It has to be
        // set again for each search.
        CancelAction = null;
        SearchingChanged?.Invoke(false);
        SoundManager.Instance.SetGameSearchCanceled();
    }

    public override void Hide()
    {
        base.Hide();
        // StopSearching clears this only during a search; here it goes in either case.
        CancelAction = null;
        StopSearching();
    }

    protected override void OnFrame()
    {
        // The states are compared once per frame, so a start and a stop between two frames send no
        // trigger at all, and a change made while the page is closed is caught up when frames run
        // again.
        if (_looksSearching != _isSearching)
        {
            _looksSearching = _isSearching;
            _animator.SetTrigger(_isSearching ? _playTrigger : _canceledTrigger);
        }
        if (_isSearching)
            ShowPastTime();
    }

    private void ShowPastTime()
    {
        // The cast cuts off the fraction, so 61.9 becomes 61. The label is rewritten only when
        // this number changes, not in each frame.
        var seconds = (int)(Time.UnscaledNow - _searchStart);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _pastTimeText.Text = StringUtils.FormatTwoDigit(seconds);
    }

    public void OnMatchmakingProgress(PhotonServer region, int ping, string text)
    {
        SetPing(ping);
        OnMatchmakingProgress(text);
    }

    public void OnMatchmakingProgress(string text) => _stateLabel.SetText(text);

    private void OnClick()
    {
        if (_isSearching)
            CancelAction?.Invoke();
        else if (_regionLabel.Region is { } region)
            Play(region);
        else
            SelectRegion(Play);
    }

    private void OnRegionLabelClick()
    {
        if (!_isSearching)
            SelectRegion(region => RegionChanged?.Invoke(region));
    }

    private void SelectRegion(Action<PhotonServer> selected) =>
        RegionSelectController.Instance!.Open(
            region =>
            {
                // Null means no choice, and the old region stays. Otherwise the label is updated
                // before the callback, so the region is already stored when Play runs and the next
                // click skips this dialog.
                if (region == null)
                    return;
                SetRegion(region);
                selected(region);
            },
            saveSelection: true
        );
}
