namespace Korvanth.Vashmere.Missions.Configuration;

/// <summary>
/// What a challenge of the season asks for. The backend sends it as JSON whose members are these fields; what the text leaves out asks
/// for nothing.
/// </summary>
public sealed class GameMission
{
    public string EventId = "";
    public string Id = "";
    public GameMissionAction Action = new();

    /// <summary>A mission without a mode is never counted.</summary>
    public string GameMode = "";

    /// <summary>Empty for any map.</summary>
    public string Level = "";
    public GameMissionTime MissionTime;

    /// <summary>Damage, score or money count by their amount. Otherwise each event counts 1.</summary>
    public bool GiveTriggerPoints;
    public int TargetPoints;
    public string Description = "";
    public bool IsCompleted;

    /// <summary>The backend has the final points.</summary>
    public bool IsSaved;

    /// <summary>Only for a party of more than <see cref="FriendsCount"/> members.</summary>
    public bool IsFriend;
    public int FriendsCount;

    /// <summary>Only for a clan's party.</summary>
    public bool IsClan;

    public int CurrentPoints { get; set; }
}

public sealed class GameMissionAction
{
    public GameMissionTrigger Trigger = new();

    /// <summary>The local player must meet it whenever something counts.</summary>
    public PlayerCondition Player = new();
}

/// <summary>What is counted. Only the condition that belongs to <see cref="Type"/> matters.</summary>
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

/// <summary>How long points last that have not reached the target.</summary>
public enum GameMissionTime
{
    /// <summary>From match to match.</summary>
    Infinity,
    RoundTime,
    MatchTime,

    /// <summary>Until the player dies.</summary>
    PlayerTime,
}
