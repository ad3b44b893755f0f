/*
 * Builds a mission from a backend challenge: the JSON in its Action supplies the conditions, then
 * the challenge's own fields supply id, points and description.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

public static class MissionParser
{
    /// <summary>Null for a challenge that this game does not understand. The log says why.</summary>
    public static GameMission? ParseMission(ZenkGameChallenge challenge)
    {
        try
        {
            if (Json.Read<GameMission>(challenge.Action) is not { } mission)
            {
                EngineLog.Error("Action null for " + challenge.Id);
                return null;
            }
            // Assigned after the read, so these values replace any the JSON carried. An exception
            // here also discards the mission through the catch.
            mission.EventId = GameEventManager.Instance.GetGameEvent().Id;
            mission.Id = challenge.Id;
            mission.CurrentPoints = challenge.CurrentPoints;
            mission.TargetPoints = challenge.TargetPoints;
            mission.Description = challenge.Description ?? "";
            // Both start false even if the points already reach the target, say 10 of 10.
            mission.IsCompleted = mission.IsSaved = false;
            return mission;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, nameof(MissionParser));
            return null;
        }
    }
}
