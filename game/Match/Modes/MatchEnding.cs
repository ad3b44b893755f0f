using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match;

/// <summary>The states after the statistics: rewards and the next match. Private matches end before them.</summary>
public sealed class MatchEnding : DataAsset
{
    /// <summary>How long a new level is shown, in seconds.</summary>
    [Field]
    private float _levelUpDuration;

    /// <summary>How long rewards are shown, in seconds.</summary>
    [Field]
    private float _rewardDuration;

    /// <summary>The shortest playing time for a reward, in seconds.</summary>
    [Field]
    private float _rewardMinPlayTime;

    /// <summary>The number of places that get a reward.</summary>
    [Field]
    private int _goodGameDropPlaces = 3;

    /// <summary>The time to vote for the next map, in seconds.</summary>
    [Field]
    private float _nextLevelVotingDuration;

    /// <summary>The time to find a room for the next match, in seconds.</summary>
    [Field]
    private float _waitForNextGameTime;

    /// <summary>The number of matches in a series with the same players.</summary>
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

    /// <summary>Registers only the rewards, for modes without a next match.</summary>
    public void RegisterRewards(GameStateMachine machine, bool isRanked)
    {
        machine.Register(new LevelUpState(_levelUpDuration));
        machine.Register(new RewardState(_rewardDuration, _rewardMinPlayTime, _goodGameDropPlaces, isRanked));
    }
}
