/*
 * Connects a mission to the events of the aim range's main controller. The constructor subscribes
 * both handlers: a kill that meets all five conditions passes 1 to Handle, and a change of the
 * mode's state can call the reset action.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts killed dummies on the aim range. It does nothing in other modes.</summary>
public sealed class TrainingTrigger : GameMissionTrigger<TrainingCondition>
{
    private readonly Action<GameMission> _resetPointsAction;

    /// <param name="resetPointsAction">Resets missions that must be completed in one session.</param>
    public TrainingTrigger(
        GameMission gameMission,
        TrainingCondition condition,
        Action<GameMission, int> handler,
        Action<GameMission> resetPointsAction
    )
        : base(gameMission, condition, handler)
    {
        _resetPointsAction = resetPointsAction ?? throw new ArgumentNullException(nameof(resetPointsAction));
        // In another mode nothing is subscribed, so neither handler can run.
        if (GameController.Instance is not AimTrainingGameController match)
            return;
        match.MainController!.ModeStateChangedEvent.AddListener(OnModeStateChanged);
        match.MainController.DummyKilledEvent.AddListener(OnDummyKilled);
    }

    /// <summary>Does nothing, because completed missions ignore further points.</summary>
    public override void DisableTrigger() { }

    private void OnModeStateChanged(ModeStateInfo _)
    {
        // Both flags must be true. An enabled setting with the value false keeps the points when
        // the state changes.
        if (Condition.SingleSession is { Enabled: true, Value: true })
            _resetPointsAction(GameMission);
    }

    private void OnDummyKilled(DummyKilledInfo kill)
    {
        // One rejected property is enough to ignore the kill, such as the right weapon in the
        // wrong scenario.
        if (
            Condition.Scenario.Accepts(kill.Scenario)
            && Condition.Difficulty.Accepts(kill.Difficulty)
            && Condition.WeaponId.Accepts(kill.WeaponId)
            && Condition.IsArmorEnabled.Accepts(kill.IsArmorEnabled)
            && Condition.IsHeadShot.Accepts(kill.IsHeadShot)
        )
            Handle(1);
    }
}
