/*
 * Deserializes the JSON in a challenge's Action into a mission, then overwrites its identity,
 * progress and description with the challenge's own fields, so those win over the JSON.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

public static class MissionParser
{
    private static readonly Log _log = Log.GetLogger(nameof(MissionParser));

    /// <summary>Reads a mission from the backend's challenge. If it is invalid, returns null and logs an error.</summary>
    public static GameMission? ParseMission(ZenkGameChallenge challenge)
    {
        try
        {
            if (Json.Read<GameMission>(challenge.Action) is not { } mission)
            {
                _log.Error("Action null for " + challenge.Id);
                return null;
            }
            // GetGameEvent throws if no season is found, and the catch below turns that into a
            // null mission too.
            mission.EventId = GameEventManager.Instance.GetGameEvent().Id;
            mission.Id = challenge.Id;
            mission.CurrentPoints = challenge.CurrentPoints;
            mission.TargetPoints = challenge.TargetPoints;
            mission.Description = challenge.Description ?? "";
            // StoreProgress skips a saved mission, so a new one must start unsaved.
            mission.IsCompleted = mission.IsSaved = false;
            return mission;
        }
        catch (Exception failure)
        {
            _log.Error(failure);
            return null;
        }
    }
}
