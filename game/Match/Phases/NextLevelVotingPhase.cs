/*
 * Lets the players of a room choose the next level and publishes the result as room properties.
 * Init draws the candidates at random, so Enter reads them back from the room instead of drawing
 * again. Votes go out and come in through NextLevelVoteRpcHelper, which also counts them.
 * ExitProperties turns the count into one level, and OnExit reads that level from the room to show
 * it, so it must have been published by then.
 */
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Match;

/// <summary>The players vote for the next level. They can choose among three.</summary>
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
        // Drops random levels until three are left: of five, two go. A mode with three or fewer
        // keeps its whole list.
        while (names.Count > MaxLevels)
            names.RemoveAt(Random.Shared.Next(names.Count));
        names.Sort(StringComparer.Ordinal);
        published.WriteNextLevels([.. names]);
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _view.Show();
        var levels = PhotonNetwork.room!.ReadNextLevels();
        // With nothing to choose, the player's own result stays.
        _view.Init(levels.Length > 1 ? LevelCatalog.GetLevels(levels) : []);
        if (levels.Length > 1)
            FinalHud.Instance!.Results.OwnResultView.Hide();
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

    /// <summary>Waits until all late votes have arrived.</summary>
    public override bool IsFinished()
    {
        // Skip the vote if there is only one level.
        if (!base.IsFinished() && PhotonNetwork.room!.ReadNextLevels().Length > 1)
            return false;
        // Reached when time is up or there is nothing to choose. The check itself closes the vote,
        // and the phase then lasts until the helper reports that voting is no longer open.
        NextLevelVoteRpcHelper.Instance.StopVoting();
        return !NextLevelVoteRpcHelper.Instance.IsVotingOpen;
    }

    public override Hashtable ExitProperties()
    {
        var winners = NextLevelVoteRpcHelper.Instance.GetWinnerLevels();
        // Without a vote, all candidates count as winners, and the draw below picks one. It also
        // settles a tie.
        if (winners.Length == 0)
            winners = PhotonNetwork.room!.ReadNextLevels();
        var published = new Hashtable();
        published.WriteNextLevel(winners[Random.Shared.Next(winners.Length)]);
        return published;
    }

    protected override void OnExit()
    {
        // The helper is shared and outlives this phase, so a later vote must not reach this view.
        NextLevelVoteRpcHelper.Instance.VoteReceived = null;
        var level = PhotonNetwork.room!.ReadNextLevel();
        _view.MarkWinner(level);
        _view.HideTimeLeft();
        _view.SetTitle(
            TextUtils.Format(Texts.Get("NextLevelVote/NextLevelSelected"), LevelCatalog.GetLevel(level).DisplayName.ToUpperInvariant())
        );
    }
}
