using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Counts the progress of one mission during a match.</summary>
public interface IGameMissionTrigger
{
    GameMission GameMission { get; }

    void OnPlayerPropertiesChanged(Hashtable changedProperties, PhotonPlayer player);

    void DisableTrigger();
}

/// <summary>
/// Base of all triggers. A trigger subscribes to events when it is created, compares them with its condition and reports points.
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
