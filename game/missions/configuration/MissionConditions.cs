namespace Korvanth.Vashmere.Missions.Configuration;

public sealed class HitCondition
{
    public BoolValue IsKilled = new();
    public WeaponIdsValue Weapon = new();
    public WeaponOwnerValue WeaponOwner = new();
    public FloatValue Damage = new();

    /// <summary>Metres that the bullet has flown.</summary>
    public FloatValue Distance = new();
    public BoolValue IsHeadShot = new();
    public BoolValue IsPenetrated = new();

    /// <summary>The victim was the last to kill the player.</summary>
    public BoolValue IsRevenge = new();
    public WeaponIdsValue EnemyWeapon = new();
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

    /// <summary>Why the player is the round's MVP; fails for everybody else.</summary>
    public FloatValue MvpCode = new();

    /// <summary>Seconds.</summary>
    public FloatValue Duration = new();
}

public sealed class GameFinishedCondition
{
    public BoolValue Win = new();
    public FloatValue MvpCount = new();
}

/// <summary>The first of its values that is enabled decides alone.</summary>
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

    /// <summary>Each session begins at 0.</summary>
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
