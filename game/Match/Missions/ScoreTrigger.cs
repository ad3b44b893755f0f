using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the local player's score or experience.</summary>
public sealed class ScoreTrigger : GameMissionTrigger<ScoreCondition>
{
    // The score that has already been counted. A player who rejoins still has their earlier score.
    private int _savedScoreOrXp;

    public ScoreTrigger(GameMission gameMission, ScoreCondition condition, Action<GameMission, int> handler)
        : base(gameMission, condition, handler) => _savedScoreOrXp = Observe();

    private int Observe() =>
        Condition.Value == ScoreConditionType.Xp ? GameController.Instance.GetLevelUpXp() : PhotonNetwork.player.GetScore();

    public override void OnPlayerPropertiesChanged(Hashtable changedProperties, PhotonPlayer player)
    {
        if (!player.IsLocal || !changedProperties.ContainsKey(MatchKeys.Score))
            return;
        var observed = Observe();
        var gain = Math.Max(0, observed - _savedScoreOrXp);
        _savedScoreOrXp = observed;
        Handle(gain);
    }
}
