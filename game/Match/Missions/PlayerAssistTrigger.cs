/*
 * Passes 1 to Handle for each assist event that the game controller raises, from construction,
 * which subscribes OnAssist, until DisableTrigger removes that same listener; the hit itself is
 * not examined.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Missions;

public sealed class PlayerAssistTrigger : GameMissionTrigger<PlayerAssistCondition>
{
    public PlayerAssistTrigger(GameMission gameMission, PlayerAssistCondition condition, Action<GameMission, int> handler)
        : base(gameMission, condition, handler) => GameController.Instance.PlayerAssistEvent.AddListener(OnAssist);

    public override void DisableTrigger() => GameController.Instance.PlayerAssistEvent.RemoveListener(OnAssist);

    private void OnAssist(HitEvent hit) => Handle(1);
}
