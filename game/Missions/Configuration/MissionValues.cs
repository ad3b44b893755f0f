using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Missions.Configuration;

/// <summary>The base of all values that a condition can check. A value that is not enabled accepts everything.</summary>
public abstract class Value
{
    public bool Enabled;
}

/// <summary>How the observed number has to compare with the given one.</summary>
public enum Operator
{
    Less,
    LessOrEqual,
    Equal,
    Greater,
    GreaterOrEqual,
}

/// <summary>Accepts only one answer.</summary>
public sealed class BoolValue : Value
{
    public bool Value;

    public bool Accepts(bool observed) => !Enabled || observed == Value;
}

/// <summary>Accepts numbers by comparing them with a given one.</summary>
public sealed class FloatValue : Value
{
    private const float RelativePrecision = 0.000001f;

    public float Value;
    public Operator Operator;

    public bool Accepts(float observed) =>
        !Enabled
        || Operator switch
        {
            Operator.Less => observed < Value,
            Operator.LessOrEqual => observed <= Value,
            Operator.Equal => IsSame(observed),
            Operator.Greater => observed > Value,
            Operator.GreaterOrEqual => observed >= Value,
            _ => throw new ArgumentOutOfRangeException(nameof(Operator), Operator, "A mission compares in a way that does not exist."),
        };

    private bool IsSame(float observed) =>
        MathF.Abs(observed - Value) < MathF.Max(RelativePrecision * MathF.Max(MathF.Abs(observed), MathF.Abs(Value)), 8 * float.Epsilon);
}

public sealed class PlayerStateValue : Value
{
    public MovementStateId Value;

    public bool Accepts(MovementStateId observed) => !Enabled || observed == Value;
}

/// <summary>Accepts some weapons.</summary>
public sealed class WeaponIdsValue : Value
{
    public WeaponId Value;
    public WeaponId[] Values = [];

    /// <summary>If true, only the weapon in the enemy's hands is checked. If false, all weapons that they carry are checked.</summary>
    public bool IsInHands;

    /// <summary>Checks a weapon. All kinds of knives count as <see cref="WeaponId.Knife"/>.</summary>
    public bool Accepts(WeaponId observed)
    {
        var id = observed.IsKnife() ? WeaponId.Knife : observed;
        return !Enabled || Value == id || Values.Contains(id);
    }
}

public enum WeaponOwner : byte
{
    Any,

    /// <summary>The player has picked the weapon up.</summary>
    Stranger,
    Victim,
}

public sealed class WeaponOwnerValue : Value
{
    public WeaponOwner Owner;
}

/// <summary>Accepts places within some boxes of the level, in metres.</summary>
public sealed class ZoneValue : Value
{
    [JsonName("zone")]
    public Box Zone;

    [JsonName("zones")]
    public Box[] Zones = [];

    public bool Accepts(Vector3 point) => !Enabled || Zone.Contains(point) || Array.Exists(Zones, zone => zone.Contains(point));
}

public enum TrainingScenario
{
    /// <summary>The player has to hit a number of targets that don't move.</summary>
    Aim,

    /// <summary>The player has to hit moving targets within a time limit.</summary>
    Dynamic,
}

public sealed class TrainingScenarioValue : Value
{
    public TrainingScenario Value;

    public bool Accepts(TrainingScenario observed) => !Enabled || observed == Value;
}

public enum TrainingDifficulty
{
    Easy,
    Normal,
    Hard,
}

public sealed class TrainingDifficultyValue : Value
{
    public TrainingDifficulty Value;

    public bool Accepts(TrainingDifficulty observed) => !Enabled || observed == Value;
}
