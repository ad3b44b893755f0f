using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Missions;

/// <summary>Listens to the match for one mission.</summary>
public interface IGameMissionTrigger
{
    GameMission GameMission { get; }

    void OnPlayerPropertiesChanged(Hashtable changedProperties, PhotonPlayer player);

    void DisableTrigger();
}

/// <summary>
/// Base of all triggers: each one subscribes when it is made, holds what happens against its condition, and reports points. It knows
/// nothing of targets.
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
