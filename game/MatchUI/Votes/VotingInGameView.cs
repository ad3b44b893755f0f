/*
 * Shows a running team vote during the match and passes the player's answer to VotingManager. Init
 * must run once before the first Show, which takes the VotingState and sets up the texts, timer
 * and buttons. From then on OnFrame counts the time down from that state and reads the answer
 * keys, while Refresh updates the counts and PulseVote reacts to a single vote. The first result
 * that Refresh sees goes to IndicateResult, which freezes the timer and the keys until the next
 * Show.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A vote of the player's team with two answers. Players can answer with keys, also during a fight.</summary>
public sealed class VotingInGameView : View
{
    private const int LongestName = 15;

    private static readonly int _vote = Animator.Hash("Vote");
    private static readonly int _indicate = Animator.Hash("Indicate");
    private static readonly int _show = Animator.Hash("Show");
    private static readonly int _default = Animator.Hash("Default");

    [Field]
    private Label _initText = null!;

    [Field]
    private Label _voteText = null!;

    [Field]
    private Label _leftTime = null!;

    [Field]
    private Label _votedForCount = null!;

    [Field]
    private Label _votedAgainstCount = null!;

    /// <summary>Marks the player's own answer.</summary>
    [Field]
    private SceneObject _votedForImage = null!;

    [Field]
    private SceneObject _votedAgainstImage = null!;

    /// <summary>The key hints, shown until the player has voted.</summary>
    [Field]
    private SceneObject[] _keys = [];

    [Field]
    private Image _progressImage = null!;

    [Field]
    private Button _voteForButton = null!;

    [Field]
    private Button _voteAgainstButton = null!;

    /// <summary>A colour code without the leading "#", like the next two.</summary>
    [Field]
    private string _defaultColorCode = "";

    [Field]
    private string _ctColorCode = "";

    [Field]
    private string _trColorCode = "";

    [Field]
    private Animator _animator = null!;

    [Field]
    private Animator _forButtonAnimator = null!;

    [Field]
    private Animator _againstButtonAnimator = null!;

    /// <summary>Prevents touches on the vote from turning the player's view.</summary>
    [Field]
    private InteractableZone _interactableArea = null!;

    private VotingState? _state;
    /// <summary>
    /// Set by IndicateResult and cleared by Show. It keeps Refresh from triggering the result
    /// animation again on later updates.
    /// </summary>
    private bool _isResultIndicated;

    /// <summary>
    /// Adds click handlers without removing old ones, so a second call would send two votes per
    /// click.
    /// </summary>
    public void Init()
    {
        _voteForButton.Clicked += () => VotingManager.Instance.Vote(true);
        _voteAgainstButton.Clicked += () => VotingManager.Instance.Vote(false);
        TouchHandler.Instance!.RegisterZone(_interactableArea);
        _interactableArea.SetEnabled(false);
    }

    /// <param name="state">The state of the vote. Its owner updates the object.</param>
    public void Show(VotingState state)
    {
        Show();
        (_state, _isResultIndicated) = (state, false);
        _interactableArea.SetEnabled(true);
        _initText.Text = string.Format(Texts.Get("Voting/VoingInitPlayer"), GetShortName(FindPlayer(state.InitiatorUserId)));
        // Reads _state, so it has to come after the assignment above.
        UpdateTimer();
        _votedForCount.Text = _votedAgainstCount.Text = "0";
        _progressImage.Fill = 1;
        if (state.Type == VoteType.KickPlayer)
            _voteText.Text = string.Format(Texts.Get("Voting/KickPlayer"), GetColoredName(FindPlayer(state.TargetUserId)));
        else if (state.Type == VoteType.GiveUp)
            _voteText.Text = Texts.Get("Voting/GiveUp");
        // The view is reused, so marks from the previous vote must go.
        _votedForImage.SetActive(false);
        _votedAgainstImage.SetActive(false);
        // The player who might be kicked cannot vote.
        SetKeysShown(state.TargetUserId != PhotonNetwork.player.UserId);
        SetAnimatorsEnabled(true);
        _animator.SetTrigger(_show);
        _forButtonAnimator.SetTrigger(_default);
        _againstButtonAnimator.SetTrigger(_default);
    }

    /// <summary>Moves the mission and the log, because the vote takes their place.</summary>
    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        if (GameHud.Instance is not { IsInitialized: true } hud)
            return;
        // Lowering is set outright, but the mission is moved relative to where it is. A show
        // therefore needs one hide with the same height, or the mission ends up in the wrong
        // place. At a height of 80 it moves by -80 and later by +80.
        var height = this.CanvasRect.Rect.Height;
        hud.GetView<GameLogsView>().Lowering = visible ? height : 0;
        hud.GetView<GameMissionView>().CanvasRect.AnchoredPosition += new Vector2(0, visible ? -height : height);
    }

    public override void Hide()
    {
        base.Hide();
        _interactableArea.SetEnabled(false);
        SetAnimatorsEnabled(false);
    }

    private void SetAnimatorsEnabled(bool isEnabled) =>
        _animator.Enabled = _forButtonAnimator.Enabled = _againstButtonAnimator.Enabled = isEnabled;

    private void SetKeysShown(bool isShown)
    {
        foreach (var key in _keys)
            key.SetActive(isShown);
    }

    public void Refresh(VotingState state)
    {
        _votedForCount.Text = state.VotedFor.Count.ToString();
        _votedAgainstCount.Text = state.VotedAgainst.Count.ToString();
        if (state.Result != VoteResult.NotStated && !_isResultIndicated)
            IndicateResult(state);
    }

    /// <param name="local">Whether it is the player's own vote.</param>
    public void PulseVote(bool yes, bool local)
    {
        if (local)
        {
            (yes ? _votedForImage : _votedAgainstImage).SetActive(true);
            SetKeysShown(false);
        }
        (yes ? _forButtonAnimator : _againstButtonAnimator).SetTrigger(_vote);
    }

    public void IndicateResult(VotingState state)
    {
        _isResultIndicated = true;
        // The text key contains the enum member's name, such as Voting/Succeeded, so renaming a
        // member of VoteResult also changes the key.
        _initText.Text = Texts.Get($"Voting/{state.Result}");
        SetKeysShown(false);
        if (state.Result == VoteResult.Succeeded)
            _forButtonAnimator.SetTrigger(_indicate);
        else if (state.Result == VoteResult.Failed)
            _againstButtonAnimator.SetTrigger(_indicate);
    }

    protected override void OnFrame()
    {
        if (_state == null || _isResultIndicated)
            return;
        // Comes before the check of the controls, so the time keeps running on screen while they
        // are blocked.
        UpdateTimer();
        if (PlayerControls.Instance is not { IsBlocked: false })
            return;
        // If both keys go down in one frame, only the yes is sent.
        if (Keys.Down(GameKey.VoteYes))
            VotingManager.Instance.Vote(true);
        else if (Keys.Down(GameKey.VoteNo))
            VotingManager.Instance.Vote(false);
    }

    /// <summary>
    /// With a Duration of 90, a StartTime of 100 and a network time of 114.5, 75.5 seconds are
    /// left: the bar is filled to about 0.84 and the text is 1:15, as the cast drops the fraction
    /// before the division. The clamp gives the full Duration if the network time is still before
    /// StartTime, and 0 after the end.
    /// </summary>
    private void UpdateTimer()
    {
        var left = Math.Clamp(_state!.Duration - (PhotonNetwork.time - _state.StartTime), 0, _state.Duration);
        _progressImage.Fill = (float)(left / _state.Duration);
        _leftTime.Text = $"{(int)left / 60}:{StringUtils.TwoDigit((int)left % 60)}";
    }

    private static PhotonPlayer? FindPlayer(string? userId) => Array.Find(PhotonNetwork.playerList, player => player.UserId == userId);

    /// <summary>Returns the player's name, or an empty string if they have left.</summary>
    private static string GetShortName(PhotonPlayer? player)
    {
        // A name of 20 characters is cut to its first 15 and only then goes through CleanText.
        var name = player?.NickName ?? "";
        return TextUtils.CleanText(name.Length > LongestName ? name[..LongestName] : name);
    }

    /// <summary>
    /// A player who has left gets the default colour and an empty name. Any team other than Team.Ct
    /// gets _trColorCode.
    /// </summary>
    private string GetColoredName(PhotonPlayer? player)
    {
        var code =
            player == null ? _defaultColorCode
            : player.GetTeam() == Team.Ct ? _ctColorCode
            : _trColorCode;
        return $"<color=#{code}>{GetShortName(player)}</color>";
    }
}
