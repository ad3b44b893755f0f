namespace Korvanth.Vashmere.Missions.Configuration;

/// <summary>
/// The rules of a mission. The backend sends them as JSON with these field names, and enumerations as their numbers. Conditions that are
/// missing in the JSON are always met.
/// </summary>
public sealed class GameMission
{
    public string EventId = "";
    public string Id = "";
    public GameMissionAction Action = new();

    /// <summary>The mode in which the mission counts. Without a mode it never counts.</summary>
    public string GameMode = "";

    /// <summary>The map on which the mission counts. Empty means any map.</summary>
    public string Level = "";
    public GameMissionTime MissionTime;

    /// <summary>If true, damage, score or money count with their amount. If false, each event counts as 1.</summary>
    public bool GiveTriggerPoints;

    /// <summary>The mission is completed with this many points.</summary>
    public int TargetPoints;
    public string Description = "";
    public bool IsCompleted;

    /// <summary>True if the backend knows that the mission is completed.</summary>
    public bool IsSaved;

    /// <summary>If true, the mission counts only in a party with more than <see cref="FriendsCount"/> members.</summary>
    public bool IsFriend;
    public int FriendsCount;

    /// <summary>If true, the mission counts only in a clan's party.</summary>
    public bool IsClan;

    public int CurrentPoints { get; set; }
}

public sealed class GameMissionAction
{
    public GameMissionTrigger Trigger = new();

    /// <summary>The condition that the local player has to meet for each counted event.</summary>
    public PlayerCondition Player = new();
}

/// <summary>The event that is counted. Only the condition that belongs to <see cref="Type"/> is used.</summary>
public sealed class GameMissionTrigger
{
    public GameMissionTriggerType Type;
    public HitCondition Hit = new();
    public GrenadeCondition Grenade = new();
    public PlayerAssistCondition Assist = new();
    public ScoreCondition Score = new();
    public RoundFinishedCondition RoundFinished = new();
    public GameFinishedCondition GameFinished = new();
    public MoneyEarnedCondition MoneyEarned = new();
    public TrainingCondition Training = new();
}

public enum GameMissionTriggerType
{
    Hit,
    Grenade,
    PlayerAssist,
    Score,
    RoundFinished,
    GameFinished,
    MoneyEarned,
    Training,
}

/// <summary>The time in which the target has to be reached. After that, the points start from 0 again.</summary>
public enum GameMissionTime
{
    /// <summary>There is no limit. The points are kept from match to match.</summary>
    Infinity,
    RoundTime,
    MatchTime,

    /// <summary>Before the player dies.</summary>
    PlayerTime,
}
