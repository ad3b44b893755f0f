using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the events of the match for one mission.</summary>
public interface IGameMissionTrigger
{
    GameMission GameMission { get; }

    void OnPlayerPropertiesChanged(Hashtable changedProperties, PhotonPlayer player);

    void DisableTrigger();
}

/// <summary>
/// The base class of triggers. A trigger subscribes to events of the match, checks its condition and reports points. It does not know
/// the mission's target.
/// </summary>
public abstract class GameMissionTrigger<TCondition>(GameMission gameMission, TCondition condition, Action<GameMission, int> handler)
    : IGameMissionTrigger
{
    public GameMission GameMission { get; } = gameMission;

    protected TCondition Condition { get; } = condition;

    public virtual void OnPlayerPropertiesChanged(Hashtable changedProperties, PhotonPlayer player) { }

    public virtual void DisableTrigger() { }

    protected void Handle(int points) => handler(GameMission, points);
}
