namespace Korvanth.Vashmere.Player;

/// <summary>Shared data of the movement states. They write the wanted movement, and the controller writes the result.</summary>
public sealed class TranslationData
{
    private const float NoTime = 1e-5f;

    /// <summary>The input to the right and forwards. Its length is at most 1.</summary>
    public Vector2 input;

    /// <summary>The smoothed input.</summary>
    public readonly SmoothedValue<Vector2> moveDirection = new();

    /// <summary>Metres per second at full input.</summary>
    public float speed;

    /// <summary>The factor for the speed in the current state.</summary>
    public float speedMultiplier;
    public float weaponSpeedFactor = 1;

    /// <summary>The smoothed input as a direction in the world.</summary>
    public Vector3 worldDirection;

    /// <summary>The intended movement in this step, in metres.</summary>
    public Vector3 motion;
    public Vector3 previousMotion;

    /// <summary>The length of the last step in seconds.</summary>
    public float deltaTime;
    public Vector3 position;
    public Vector3 previousPosition;

    /// <summary>The direction that the legs show, to the right and forwards.</summary>
    public Vector2 animatorDirection;
    public float targetDirMagnitude;

    /// <summary>From 0 (crouching) to 1 (standing).</summary>
    public readonly SmoothedValue<float> standType = new();

    /// <summary>From 0 (on the ground) to 1 (in the air).</summary>
    public readonly SmoothedValue<float> jumpCoeff = new();

    /// <summary>Whether snapshots control the player.</summary>
    public bool useSnapshotVelocity;
    public Vector3 snapshotVelocity;

    public Curve? SlowdownCurve;
    public float SlowdownStrength;
    public float SlowdownDuration;
    public float SlowdownStart;

    /// <summary>The actual velocity in metres per second.</summary>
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

    /// <summary>The factor for the player's speed after a landing or a hit.</summary>
    public float SlowdownFactor(float time)
    {
        var past = time - SlowdownStart;
        return SlowdownDuration > past ? 1 - SlowdownCurve!.Evaluate(past / SlowdownDuration) * SlowdownStrength : 1;
    }

    /// <summary>Starts a slowdown. It replaces the current one.</summary>
    public void SetSlowdown(Curve curve, float strength, float duration, float start) =>
        (SlowdownCurve, SlowdownStrength, SlowdownDuration, SlowdownStart) = (curve, strength, duration, start);

    public void Reset()
    {
        speed = speedMultiplier = 0;
        useSnapshotVelocity = false;
        motion = previousMotion = previousPosition = position = worldDirection = Vector3.Zero;
        animatorDirection = Vector2.Zero;
        // Not 0, because speeds are divided by it before the first step.
        deltaTime = 0.000001f;
        standType.value = standType.target = 1;
        jumpCoeff.value = jumpCoeff.target = 0;
        moveDirection.target = Vector2.Zero;
        (SlowdownStrength, SlowdownDuration, SlowdownStart) = (1, 0, 0);
    }
}
