namespace Korvanth.Engine;

public enum ForceKind
{
    /// <summary>Acts for one step: speed changes by force × 0.02 / mass.</summary>
    Force,

    /// <summary>Speed changes by impulse / mass.</summary>
    Impulse,

    /// <summary>Speed changes by just this much.</summary>
    VelocityChange,
}

/// <summary>What a body cannot do.</summary>
[Flags]
public enum BodyLocks
{
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
}

/// <summary>
/// Lets an object fall, roll and push, with the shape of all colliders on it and below it. A kinematic one moves as its
/// transform says and pushes others. Bodies may hang below bodies.
/// </summary>
[OnePerObject]
public sealed class Body : Component
{
    private Vector3 _velocity;
    private Vector3 _angularVelocity;
    private Vector3? _inertiaTensor;
    private Action? _moved;

    /// <summary>The simulation's data for this body. Null while it is not simulated.</summary>
    internal BodyPart? Part;

    /// <summary>Somebody but the simulation has moved its transform.</summary>
    internal bool IsMovedByHand = true;

    /// <summary>Speeds have been set since the last step.</summary>
    internal bool IsPushed;
    internal Vector3? TargetPosition;
    internal Quaternion? TargetRotation;

    /// <summary>Kilograms; 0 only for a kinematic one.</summary>
    [Field]
    public float Mass
    {
        get;
        set => Reshape(ref field, MathF.Max(0, value));
    } = 1;

    /// <summary>The part of its speed that it loses in a second.</summary>
    [Field]
    public float Drag
    {
        get;
        set => Tune(ref field, value);
    }

    [Field]
    public float AngularDrag
    {
        get;
        set => Tune(ref field, value);
    } = 0.05f;

    [Field]
    public bool UseGravity
    {
        get;
        set => Tune(ref field, value);
    } = true;

    /// <summary>Moved by its transform alone. A speed that is set meanwhile counts once it is free.</summary>
    [Field]
    public bool IsKinematic
    {
        get;
        set
        {
            IsPushed = true;
            Reshape(ref field, value);
        }
    }

    [Field]
    public bool DetectCollisions
    {
        get;
        set => Reshape(ref field, value);
    } = true;

    /// <summary>Does not pass through thin things, however fast it is.</summary>
    [Field]
    public bool Continuous
    {
        get;
        set => Tune(ref field, value);
    }

    [Field]
    public int SolverIterations { get; set; } = 6;

    [Field]
    public BodyLocks Locks
    {
        get;
        set => Tune(ref field, value);
    }

    /// <summary>Radians per second.</summary>
    [Field]
    public float MaxAngularSpeed { get; set; } = 50;

    /// <summary>How hard it is to turn about its own axes; without a value it follows from mass and shape.</summary>
    public Vector3 InertiaTensor
    {
        get => _inertiaTensor ?? Part?.Inertia ?? Vector3.One;
        set => Reshape(ref _inertiaTensor, value);
    }

    internal Vector3? GivenInertia => _inertiaTensor;

    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocity = value;
            IsPushed = true;
        }
    }

    /// <summary>Radians per second about the world's axes.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocity = value;
            IsPushed = true;
        }
    }

    /// <summary>What a step has made of its speeds.</summary>
    internal void TakeSpeeds(Vector3 velocity, Vector3 angularVelocity) => (_velocity, _angularVelocity) = (velocity, angularVelocity);

    public void AddForce(Vector3 force, ForceKind kind = ForceKind.Force)
    {
        if (!IsKinematic)
            Velocity += kind == ForceKind.VelocityChange ? force : force * Share(kind) / MathF.Max(Mass, 1e-6f);
    }

    public void AddTorque(Vector3 torque, ForceKind kind = ForceKind.Force)
    {
        if (IsKinematic)
            return;
        if (kind == ForceKind.VelocityChange)
        {
            AngularVelocity += torque;
            return;
        }
        var turn = Transform.Rotation;
        var own = Vector3.Transform(torque * Share(kind), Quaternion.Conjugate(turn)) / Maths.Max(InertiaTensor, 1e-9f);
        AngularVelocity += Vector3.Transform(own, turn);
    }

    private static float Share(ForceKind kind) => kind == ForceKind.Force ? Time.Step : 1;

    /// <summary>A kinematic body gets there during the next step and pushes what is in its way.</summary>
    public void MovePosition(Vector3 position)
    {
        if (IsKinematic && Part != null)
            TargetPosition = position;
        else
            Transform.Position = position;
    }

    public void MoveRotation(Quaternion rotation)
    {
        if (IsKinematic && Part != null)
            TargetRotation = rotation;
        else
            Transform.Rotation = rotation;
    }

    private void Tune<T>(ref T field, T value)
    {
        field = value;
        Part?.Tune();
    }

    private void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsAttached)
            Simulation.Current.Changed(this);
    }

    private void OnMoved()
    {
        // Carried along by its parent after a step, a free body has not been moved by hand.
        if (IsKinematic || !Simulation.Current.IsWriting)
            IsMovedByHand = true;
    }

    internal override void Attach()
    {
        if (_moved == null)
            Transform.Moved += _moved = OnMoved;
        IsMovedByHand = true;
        IsPushed = true;
        Simulation.Current.Add(this);
    }

    internal override void Detach() => Simulation.Current.Remove(this);

    internal override void Release()
    {
        if (_moved != null)
            Transform.Moved -= _moved;
    }
}
