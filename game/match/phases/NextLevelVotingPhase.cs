/*
 * Lets the players vote on the next level. On the master client, Init draws the candidates and
 * publishes them as room properties; Enter reads that list back on each client and connects the
 * view to NextLevelVoteRpcHelper, which takes the votes and counts them. Once voting has closed,
 * ExitProperties publishes a single winner, and OnExit reads it from the room again, so it has to
 * be there before OnExit runs.
 */
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Match;

/// <summary>The players choose the level of their next match among three.</summary>
public sealed class NextLevelVotingPhase(double seconds) : FinalGameState(seconds)
{
    private const int MaxLevels = 3;

    private NextLevelVotingView _view = null!;

    public override byte Id => MatchStates.LevelVoting;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _view = FinalHud.Instance!.Results.NextLevelVotingView;
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        var names = LevelCatalog.GetLevels(Match.GetGameMode()).Select(level => level.Name).ToList();
        // Drops names at random until three are left: of five levels, two go. A mode with three or
        // fewer keeps them all.
        while (names.Count > MaxLevels)
            names.RemoveAt(Random.Shared.Next(names.Count));
        names.Sort(StringComparer.Ordinal);
        published.WriteNextLevels([.. names]);
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        FinalHud.Instance!.Results.OwnResultView.Hide();
        _view.Show();
        _view.Init(LevelCatalog.GetLevels(PhotonNetwork.room!.ReadNextLevels()));
        _view.OnVote = NextLevelVoteRpcHelper.Instance.Vote;
        NextLevelVoteRpcHelper.Instance.VoteReceived = OnVoteReceived;
        _view.SetTitle(Texts.Get("NextLevelVote/VoteEndsIn"));
    }

    private void OnVoteReceived(PhotonPlayer voter, string level)
    {
        var votes = NextLevelVoteRpcHelper.Instance;
        _view.SetVotes(level, votes.GetVotesCount(level), votes.IsLocalPlayerVote(level));
        SoundManager.Instance.PlayTabClick();
    }

    public override void Update() => _view.SetTimeLeft(GetRemainingTime());

    /// <summary>Late votes are on their way until everybody has heard that it is over.</summary>
    public override bool IsFinished()
    {
        // Where there is nothing to choose, nobody has to wait.
        if (!base.IsFinished() && PhotonNetwork.room!.ReadNextLevels().Length > 1)
            return false;
        // Reached at each check once the time is up or there is no choice, so StopVoting must bear
        // repeated calls until the helper reports the vote closed.
        NextLevelVoteRpcHelper.Instance.StopVoting();
        return !NextLevelVoteRpcHelper.Instance.IsVotingOpen;
    }

    public override Hashtable ExitProperties()
    {
        var winners = NextLevelVoteRpcHelper.Instance.GetWinnerLevels();
        // If nobody has won, the draw is among all candidates. A tie is settled by the same draw:
        // with two winners, the index is 0 or 1.
        if (winners.Length == 0)
            winners = PhotonNetwork.room!.ReadNextLevels();
        var published = new Hashtable();
        published.WriteNextLevel(winners[Random.Shared.Next(winners.Length)]);
        return published;
    }

    protected override void OnExit()
    {
        // The helper outlasts this handler's use of it and would go on calling a phase that has
        // ended.
        NextLevelVoteRpcHelper.Instance.VoteReceived = null;
        var level = PhotonNetwork.room!.ReadNextLevel();
        _view.MarkWinner(level);
        _view.HideTimeLeft();
        _view.SetTitle(
            TextUtils.Format(Texts.Get("NextLevelVote/NextLevelSelected"), LevelCatalog.GetLevel(level).DisplayName.ToUpperInvariant())
        );
    }
}
