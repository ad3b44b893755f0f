/*
 * Reports the amount of each payment that fits the condition, for as long as the trigger is
 * subscribed to the bomb match's money event.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the money that the player earns. Only matches with a bomb have money.</summary>
public sealed class MoneyEarnedTrigger : GameMissionTrigger<MoneyEarnedCondition>
{
    /// <summary>
    /// Initialized before the constructor body runs, so it is ready to subscribe to. It is null in
    /// other kinds of match, where the trigger never reports. DisableTrigger uses the same
    /// reference to unsubscribe.
    /// </summary>
    private readonly GameEvent<MoneyEarnedArgs>? _source = GameController.Instance is DefuseController match
        ? match.MoneyEarnedEvent
        : null;

    public MoneyEarnedTrigger(GameMission gameMission, MoneyEarnedCondition condition, Action<GameMission, int> handler)
        : base(gameMission, condition, handler) => _source?.AddListener(OnMoneyEarned);

    public override void DisableTrigger() => _source?.RemoveListener(OnMoneyEarned);

    private void OnMoneyEarned(MoneyEarnedArgs earned)
    {
        if (GameController.Instance.CurrentStateId > MatchStates.LastBeforeMatch && IsMet(earned))
            Handle(earned.Amount);
    }

    /// <summary>
    /// The first enabled condition decides alone, in the order weapons, defusing, planting. With
    /// weapons enabled, only money for a kill counts.
    /// </summary>
    private bool IsMet(MoneyEarnedArgs earned) =>
        Condition.WeaponIds.Enabled ? earned.Kill && Condition.WeaponIds.Accepts(earned.WeaponId)
        : Condition.BombDefused.Enabled ? Condition.BombDefused.Accepts(earned.BombDefused)
        : Condition.BombPlanted.Accepts(earned.BombPlanted);
}
