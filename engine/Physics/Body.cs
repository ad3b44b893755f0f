namespace Korvanth.Engine;

public enum ForceKind
{
    /// <summary>Changes the velocity by force × 0.02 / mass in one step.</summary>
    Force,

    /// <summary>Changes the velocity by impulse / mass.</summary>
    Impulse,

    /// <summary>Changes the velocity by exactly this value.</summary>
    VelocityChange,
}

/// <summary>The movements and rotations that are disabled.</summary>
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
/// Lets an object fall, roll and push others, with the shapes of all colliders on it and below it. A kinematic body follows its transform
/// and pushes others. Bodies can be children of other bodies.
/// </summary>
[OnePerObject]
public sealed class Body : Component
{
    private Vector3 _velocity;
    private Vector3 _angularVelocity;
    private Action? _moved;

    /// <summary>The simulation's data for this body. Null while it is not simulated.</summary>
    internal BodyPart? Part;

    /// <summary>Code has moved the transform since the last step.</summary>
    internal bool IsMovedByHand = true;

    /// <summary>The velocity was changed since the last step.</summary>
    internal bool IsPushed;

    /// <summary>Zero if it is computed.</summary>
    internal Vector3 GivenInertia;
    internal Vector3? TargetPosition;
    internal Quaternion? TargetRotation;

    /// <summary>In kilograms. 0 is only allowed for kinematic bodies.</summary>
    [Field]
    public float Mass
    {
        get;
        set => Reshape(ref field, MathF.Max(0, value));
    } = 1;

    /// <summary>The share of the velocity that is lost per second.</summary>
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

    /// <summary>Only moved by its transform. A velocity takes effect when the body is no longer kinematic.</summary>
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

    /// <summary>Prevents fast bodies from passing through thin objects.</summary>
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

    /// <summary>In radians per second.</summary>
    [Field]
    public float MaxAngularSpeed { get; set; } = 50;

    /// <summary>The resistance to rotation around its axes. Set it to zero to compute it from mass and shape.</summary>
    public Vector3 InertiaTensor
    {
        get => GivenInertia != default ? GivenInertia : Part?.Inertia ?? Vector3.One;
        set => Reshape(ref GivenInertia, value);
    }

    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocity = value;
            IsPushed = true;
        }
    }

    /// <summary>In radians per second around the world axes.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocity = value;
            IsPushed = true;
        }
    }

    /// <summary>Applies the result of a step.</summary>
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

    /// <summary>A kinematic body reaches the position during the next step and pushes objects in its way.</summary>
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
            Simulation.Current.Bodies.Changed(this);
    }

    private void OnMoved()
    {
        // A child that follows its parent after a step was not moved by code.
        if (IsKinematic || !Simulation.Current.IsWriting)
            IsMovedByHand = true;
    }

    internal override void Attach()
    {
        if (_moved == null)
            Transform.Moved += _moved = OnMoved;
        IsMovedByHand = true;
        IsPushed = true;
        Simulation.Current.Bodies.Add(this);
    }

    internal override void Detach() => Simulation.Current.Bodies.Remove(this);

    internal override void Release()
    {
        Simulation.Current.Joints.OnBodyDestroyed();
        if (_moved != null)
            Transform.Moved -= _moved;
    }
}
