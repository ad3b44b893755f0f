namespace Korvanth.Vashmere.Match;

/// <summary>The vote for the next level. Every client keeps the same list of votes. Players who join later receive it too.</summary>
public sealed class NextLevelVoteRpcHelper : ScenePhotonBehavior<NextLevelVoteRpcHelper>
{
    /// <summary>The votes in order.</summary>
    private readonly OrderedDictionary<PhotonPlayer, string> _votes = [];

    /// <summary>When the end of the vote may be sent again. The first message is lost if this client stops being master client.</summary>
    private float _nextStop;
    private bool _isVoteSent;

    public bool IsVotingOpen { get; private set; } = true;

    /// <summary>Called for every vote, including the local player's.</summary>
    public Action<PhotonPlayer, string>? VoteReceived { get; set; }

    protected override void OnInstantiated(object[]? instantiationData) => (IsVotingOpen, _nextStop, _isVoteSent) = (true, 0, false);

    public override void Deactivate()
    {
        base.Deactivate();
        _votes.Clear();
    }

    /// <summary>Votes for a level. Each player can vote once.</summary>
    public void Vote(string levelName)
    {
        if (_isVoteSent || _votes.ContainsKey(PhotonNetwork.player))
            return;
        _isVoteSent = true;
        GetNetworkView().RPC(nameof(VoteNextLevelViaServer), PhotonTargets.AllGlobalBuffered, levelName);
    }

    public void StopVoting()
    {
        if (Time.Now < _nextStop)
            return;
        _nextStop = Time.Now + 1;
        GetNetworkView().RPC(nameof(StopVotingViaServer), PhotonTargets.AllGlobalBuffered);
    }

    public int GetVotesCount(string levelName) => _votes.Values.Count(vote => vote == levelName);

    public bool IsLocalPlayerVote(string levelName) => _votes.TryGetValue(PhotonNetwork.player, out var vote) && vote == levelName;

    /// <summary>Returns the levels with the most votes. Empty if nobody has voted.</summary>
    public string[] GetWinnerLevels()
    {
        var levels = _votes.Values.Distinct().ToArray();
        return [.. levels.Where(level => GetVotesCount(level) == levels.Max(GetVotesCount))];
    }

    [RemoteCall(Caller.Anybody)]
    private void VoteNextLevelViaServer(string levelName, PhotonMessageInfo info)
    {
        if (!IsVotingOpen || info.sender is not { } voter || !PhotonNetwork.room!.OffersLevel(levelName))
            return;
        _votes[voter] = levelName;
        VoteReceived?.Invoke(voter, levelName);
    }

    [RemoteCall(Caller.Master)]
    private void StopVotingViaServer() => IsVotingOpen = false;
}
