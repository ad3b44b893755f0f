using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The states that follow the scoreboard in every mode: rewards, and the way to the next match. Private matches end after the scoreboard.
/// </summary>
public sealed class MatchEnding : DataAsset
{
    /// <summary>Seconds in which a new level is shown.</summary>
    [Field]
    private float _levelUpDuration;

    /// <summary>Seconds in which rewards are shown.</summary>
    [Field]
    private float _rewardDuration;

    /// <summary>Seconds that a player must have played to get a reward.</summary>
    [Field]
    private float _rewardMinPlayTime;

    /// <summary>How many of the best players get an extra reward.</summary>
    [Field]
    private int _goodGameDropPlaces = 3;

    /// <summary>Seconds to vote for the next map.</summary>
    [Field]
    private float _nextLevelVotingDuration;

    /// <summary>Seconds to find a room for the next match.</summary>
    [Field]
    private float _waitForNextGameTime;

    /// <summary>How many matches follow each other with the same players.</summary>
    [Field]
    private int _maxSessionId;

    public StateRouter Route(StateRouter router) =>
        router
            .Route(Statistics, () => PhotonNetwork.room!.GetGameType() == GameType.Public ? LevelUp : Terminal)
            .Route(LevelUp, Reward)
            .Route(Reward, LevelVoting)
            .Route(LevelVoting, NextMatch)
            .Route(NextMatch, Terminal);

    public void Register(GameStateMachine machine)
    {
        RegisterRewards(machine, isRanked: false);
        machine.Register(new NextLevelVotingPhase(_nextLevelVotingDuration));
        machine.Register(new WaitForNextGameState(_waitForNextGameTime, _maxSessionId));
    }

    /// <summary>For modes without a next match.</summary>
    public void RegisterRewards(GameStateMachine machine, bool isRanked)
    {
        machine.Register(new LevelUpState(_levelUpDuration));
        machine.Register(new RewardState(_rewardDuration, _rewardMinPlayTime, _goodGameDropPlaces, isRanked));
    }
}
