namespace Korvanth.Vashmere.Player;

/// <summary>Shared data of the movement states: they write the wanted movement, the controller writes the result.</summary>
public sealed class TranslationData
{
    private const float NoTime = 1e-5f;

    /// <summary>Right and forwards; at most 1 long.</summary>
    public Vector2 input;

    /// <summary>The input as it is followed.</summary>
    public readonly SmoothedValue<Vector2> moveDirection = new();

    /// <summary>Metres per second at full input.</summary>
    public float speed;

    /// <summary>Of the present state.</summary>
    public float speedMultiplier;
    public float weaponSpeedFactor = 1;

    /// <summary>The followed input in the world.</summary>
    public Vector3 worldDirection;

    /// <summary>Metres wanted in this step.</summary>
    public Vector3 motion;
    public Vector3 previousMotion;

    /// <summary>Seconds of the last step.</summary>
    public float deltaTime;
    public Vector3 position;
    public Vector3 previousPosition;

    /// <summary>Right and forwards as the legs show it.</summary>
    public Vector2 animatorDirection;
    public float targetDirMagnitude;

    /// <summary>1 standing, towards 0 crouching.</summary>
    public readonly SmoothedValue<float> standType = new();

    /// <summary>0 on the ground, 1 in the air.</summary>
    public readonly SmoothedValue<float> jumpCoeff = new();

    /// <summary>The player is led by snapshots.</summary>
    public bool useSnapshotVelocity;
    public Vector3 snapshotVelocity;

    public Curve? SlowdownCurve;
    public float SlowdownStrength;
    public float SlowdownDuration;
    public float SlowdownStart;

    /// <summary>Metres per second, as the player really moved.</summary>
    public Vector3 Velocity() =>
        useSnapshotVelocity ? snapshotVelocity
        : Math.Abs(deltaTime) < NoTime ? Vector3.Zero
        : Displacement() / deltaTime;

    public Vector3 Displacement() => position - previousPosition;

    public float HorizontalSpeed() =>
        useSnapshotVelocity ? MathUtils.ToXZ(snapshotVelocity).Length() : MathUtils.ToXZ(Displacement()).Length() / deltaTime;

    public float VerticalSpeed() => Displacement().Y / deltaTime;

    public Vector3 InputXZ() => new(input.X, 0, input.Y);

    public SmoothedValue<Vector3> MoveDirectionXZ() =>
        new()
        {
            target = new(moveDirection.target.X, 0, moveDirection.target.Y),
            value = new(moveDirection.value.X, 0, moveDirection.value.Y),
        };

    /// <summary>The share of their speed that a landing or a hit leaves to the player.</summary>
    public float SlowdownFactor(float time)
    {
        var past = time - SlowdownStart;
        return SlowdownDuration > past ? 1 - SlowdownCurve!.Evaluate(past / SlowdownDuration) * SlowdownStrength : 1;
    }

    /// <summary>Ends the one that runs.</summary>
    public void SetSlowdown(Curve curve, float strength, float duration, float start) =>
        (SlowdownCurve, SlowdownStrength, SlowdownDuration, SlowdownStart) = (curve, strength, duration, start);

    public void Reset()
    {
        speed = speedMultiplier = 0;
        useSnapshotVelocity = false;
        motion = previousMotion = previousPosition = position = worldDirection = Vector3.Zero;
        animatorDirection = Vector2.Zero;
        // Not 0, so that speeds stay finite before the first step.
        deltaTime = 0.000001f;
        standType.value = standType.target = 1;
        jumpCoeff.value = jumpCoeff.target = 0;
        moveDirection.target = Vector2.Zero;
        (SlowdownStrength, SlowdownDuration, SlowdownStart) = (1, 0, 0);
    }
}
