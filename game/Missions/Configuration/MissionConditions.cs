namespace Korvanth.Vashmere.Missions.Configuration;

public sealed class HitCondition
{
    public BoolValue IsKilled = new();

    /// <summary>The weapon of the player.</summary>
    public WeaponIdsValue Weapon = new();
    public WeaponOwnerValue WeaponOwner = new();
    public FloatValue Damage = new();

    /// <summary>The distance to the victim, in metres.</summary>
    public FloatValue Distance = new();
    public BoolValue IsHeadShot = new();

    /// <summary>True if the bullet went through something before.</summary>
    public BoolValue IsPenetrated = new();

    /// <summary>True if the victim was the last one who killed the player.</summary>
    public BoolValue IsRevenge = new();

    /// <summary>The weapon of the victim.</summary>
    public WeaponIdsValue EnemyWeapon = new();

    /// <summary>The condition that the victim has to meet.</summary>
    public PlayerCondition EnemyCondition = new();
}

public sealed class GrenadeCondition
{
    public WeaponIdsValue Grenade = new();
    public ZoneValue Zone = new();
}

public sealed class PlayerAssistCondition;

public sealed class ScoreCondition
{
    public ScoreConditionType Value;
}

public enum ScoreConditionType
{
    Score,
    Xp,
}

public sealed class RoundFinishedCondition
{
    public BoolValue Win = new();

    /// <summary>The reason why the player is the MVP of the round. It is never met if they are not the MVP.</summary>
    public FloatValue MvpCode = new();

    /// <summary>The length of the round, in seconds.</summary>
    public FloatValue Duration = new();
}

public sealed class GameFinishedCondition
{
    public BoolValue Win = new();

    /// <summary>How often the player was the MVP of a round.</summary>
    public FloatValue MvpCount = new();
}

/// <summary>A condition for earned money. Only the first enabled value is checked.</summary>
public sealed class MoneyEarnedCondition
{
    public WeaponIdsValue WeaponIds = new();
    public BoolValue BombPlanted = new();
    public BoolValue BombDefused = new();
}

public sealed class TrainingCondition
{
    public TrainingScenarioValue Scenario = new();
    public TrainingDifficultyValue Difficulty = new();
    public WeaponIdsValue WeaponId = new();

    /// <summary>If true, the points start from 0 in each training session.</summary>
    public BoolValue SingleSession = new();
    public BoolValue IsHeadShot = new();
    public BoolValue IsArmorEnabled = new();
}

public sealed class PlayerCondition
{
    public PlayerStateValue State = new();
    public FloatValue Health = new();
    public FloatValue Armor = new();
}
