using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the score that the local player gains, or the experience that follows from it.</summary>
public sealed class ScoreTrigger : GameMissionTrigger<ScoreCondition>
{
    // A player who rejoins has already been rewarded for the score that they bring along.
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
