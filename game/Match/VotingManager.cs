using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The votes of the player's team: to kick a teammate, or to surrender. The room's server runs them. This class starts votes, shows them
/// and sends the answers.
/// </summary>
public sealed class VotingManager : PunSingleton<VotingManager>
{
    /// <summary>The time after the player's last vote until they can start another, in seconds.</summary>
    private const int VoteCooldown = 60;

    /// <summary>The server ends votes. This is the time after which the client drops a vote whose end it has missed.</summary>
    private const double LostAfterDurations = 1000;

    /// <summary>The time in seconds for which the result of a vote is shown.</summary>
    private const float ResultSeconds = 3;

    private enum VotingProgress : byte
    {
        NotStated,
        Running,
        Finished,
    }

    private static readonly Log _log = Log.GetLogger(nameof(VotingManager));

    private readonly RaiseEventOptions _toServer = new() { TargetPlayers = [] };
    private VotingProgress _progress;
    private VotingState? _state;
    private VotingInGameView? _votingView;
    private KillFeedView? _killFeedView;
    private bool _hasVoted;
    private int _lastYesCount;
    private int _lastNoCount;
    private float _ownVoteEndTime = -VoteCooldown;

    /// <summary>The last vote that was shown.</summary>
    private int _shownId;

    /// <summary>When the shown result disappears. Null if none is shown.</summary>
    private float? _resultEndTime;

    /// <summary>Call this at the start of each match.</summary>
    public static void Init() => Instance.OnInit();

    private void OnInit() => (_state, _shownId) = (new VotingState(), 0);

    /// <summary>Whether this match supports votes.</summary>
    public bool IsVotingAvailable => GameController.Instance.IsVoteSupported;

    public bool CanStartVoting =>
        GameController.Instance.CanStartVote && _progress != VotingProgress.Running && Time.Now - _ownVoteEndTime >= VoteCooldown;

    /// <summary>The time until the player can start a vote again, in whole seconds. 0 or less if they can now.</summary>
    public int GetCooldownLeft() => (int)(_ownVoteEndTime + VoteCooldown - Time.Now);

    public static bool IsTeammate(PhotonPlayer player) => player.GetTeam() == PhotonNetwork.player.GetTeam();

    /// <param name="targetUserId">The player to kick. Empty for a vote to surrender.</param>
    public void StartVoting(VoteType type, string targetUserId)
    {
        if (_progress != VotingProgress.Running)
            Tell(MatchEvents.Vote, new() { [MatchEvents.VoteKind] = (byte)type, [MatchEvents.VoteTarget] = targetUserId });
    }

    public void Vote(bool yes)
    {
        if (_progress == VotingProgress.Running && !_hasVoted && _state != null)
            Tell(MatchEvents.Ballot, new() { [MatchEvents.BallotAnswer] = yes, [MatchEvents.BallotVote] = _state.Id });
    }

    private void Tell(byte code, Hashtable content) => PhotonNetwork.RaiseEvent(code, content, reliable: false, _toServer);

    protected override void OnFrame()
    {
        var isKnown =
            PhotonNetwork.inRoom
            && _state != null
            && PhotonNetwork.player.GetTeam() is Team.Tr or Team.Ct
            && PhotonNetwork.room!.TryGetVotingState(PhotonNetwork.player.GetTeam(), _state);
        var isRunning = isKnown && IsVoteRunning();
        if (_progress != VotingProgress.Running)
        {
            if (!isRunning && !(isKnown && HasEndedAtOnce()))
            {
                if (!isKnown || Time.Now >= _resultEndTime)
                    HideResult();
                return;
            }
            OnVotingStarted();
        }
        if (!isRunning)
            OnVotingFinished();
        if (isKnown)
            RefreshVotes();
    }

    /// <summary>Whether a vote was decided by its first ballot, so that it has never been running on this client.</summary>
    private bool HasEndedAtOnce() =>
        _state!.Id != _shownId
        && _state.Result is VoteResult.Succeeded or VoteResult.Failed
        && PhotonNetwork.time - _state.StartTime < ResultSeconds;

    private bool IsVoteRunning() =>
        _state!.Result == VoteResult.NotStated && PhotonNetwork.time - _state.StartTime < _state.Duration * LostAfterDurations;

    private void OnVotingStarted()
    {
        (_progress, _shownId, _resultEndTime) = (VotingProgress.Running, _state!.Id, null);
        (_hasVoted, _lastYesCount, _lastNoCount) = (false, 0, 0);
        // The vote takes the place of the kill messages.
        GetView(ref _votingView)?.Show(_state);
        GetView(ref _killFeedView)?.Hide();
    }

    private void OnVotingFinished()
    {
        _log.Info("#### OnVotingFinished ");
        (_progress, _resultEndTime) = (VotingProgress.Finished, Time.Now + ResultSeconds);
        if (_state is { Result: VoteResult.Succeeded, Type: VoteType.KickPlayer } && GameController.HasInstance)
            GameController.Instance.ReportVotedOut(_state.TargetUserId!);
        if (_state!.InitiatorUserId == PhotonNetwork.player.UserId)
            _ownVoteEndTime = Time.Now;
    }

    private void HideResult()
    {
        if (_resultEndTime == null)
            return;
        _resultEndTime = null;
        GetView(ref _votingView)?.Hide();
        GetView(ref _killFeedView)?.Show();
    }

    private void RefreshVotes()
    {
        Pulse(yes: true, _state!.VotedFor, ref _lastYesCount);
        Pulse(yes: false, _state.VotedAgainst, ref _lastNoCount);
        GetView(ref _votingView)?.Refresh(_state);
    }

    private void Pulse(bool yes, HashSet<string> voters, ref int lastCount)
    {
        if (voters.Count == lastCount)
            return;
        lastCount = voters.Count;
        var isOwn = !_hasVoted && voters.Contains(PhotonNetwork.player.UserId ?? "");
        _hasVoted |= isOwn;
        GetView(ref _votingView)?.PulseVote(yes, isOwn);
    }

    /// <summary>Returns null while the match is being left.</summary>
    private static T? GetView<T>(ref T? view)
        where T : View
    {
        if (view == null && GameController.HasInstance)
            view = GameController.Instance.GameHud.GetView<T>();
        return view == null ? null : view;
    }
}
