/*
 * Reports one point when the match enters a chosen state and its result fits the condition. The
 * base class listens for state changes and filters by id; the subclasses choose the round's end or
 * the final statistics, and judge the result in IsMet.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Checks the result whenever the match enters a certain state.</summary>
public abstract class MatchStateTrigger<TCondition> : GameMissionTrigger<TCondition>
{
    private readonly byte _stateId;

    protected MatchStateTrigger(GameMission gameMission, TCondition condition, Action<GameMission, int> handler, byte stateId)
        : base(gameMission, condition, handler)
    {
        // Stored before subscribing, because OnStateChanged compares against it.
        _stateId = stateId;
        GameController.Instance.GameStateChangedEvent.AddListener(OnStateChanged);
    }

    public override void DisableTrigger() => GameController.Instance.GameStateChangedEvent.RemoveListener(OnStateChanged);

    protected abstract bool IsMet(Room room);

    private void OnStateChanged(IGameStateHandler state)
    {
        // The id is tested first, so the result is only read in the state the subclass asked for.
        if (state.Id == _stateId && IsMet(PhotonNetwork.room!))
            Handle(1);
    }
}

public sealed class RoundFinishedTrigger(GameMission gameMission, RoundFinishedCondition condition, Action<GameMission, int> handler)
    : MatchStateTrigger<RoundFinishedCondition>(gameMission, condition, handler, MatchStates.RoundEnd)
{
    protected override bool IsMet(Room room)
    {
        var result = room.GetWinTeam();
        // An enabled MVP condition needs the local player to be the MVP and the reason to match.
        // The round's length is subtracted as double and then cast, since large clock values would
        // lose fractions as float.
        return Condition.Win.Accepts(result.Team == PhotonNetwork.player.GetTeam())
            && (!Condition.MvpCode.Enabled || result.MvpPlayer is { IsLocal: true } && Condition.MvpCode.Accepts((int)result.MvpReason))
            && (!Condition.Duration.Enabled || Condition.Duration.Accepts((float)(PhotonNetwork.time - room.GetRoundStartTime())));
    }
}

public sealed class GameFinishedTrigger(GameMission gameMission, GameFinishedCondition condition, Action<GameMission, int> handler)
    : MatchStateTrigger<GameFinishedCondition>(gameMission, condition, handler, MatchStates.Statistics)
{
    /// <summary>
    /// Both parts must hold: the final winner compared with the local player's team, and that
    /// player's own MVP count.
    /// </summary>
    protected override bool IsMet(Room room) =>
        Condition.Win.Accepts(room.GetFinalWinTeam().Team == PhotonNetwork.player.GetTeam())
        && Condition.MvpCount.Accepts(PhotonNetwork.player.GetMvp());
}
