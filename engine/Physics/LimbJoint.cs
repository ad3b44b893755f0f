namespace Korvanth.Engine;

/// <summary>The spring at the limit of a joint.</summary>
public sealed class LimbSpring
{
    /// <summary>0 for a hard limit.</summary>
    public float Spring;
    public float Damper;
}

/// <summary>
/// Connects two bodies like a limb: it can twist around its own axis and swing in two directions within limits. All angles are relative to
/// the pose in which <see cref="ConnectedBody"/> was set.
/// </summary>
[Needs(typeof(Body))]
public sealed class LimbJoint : Component
{
    private Body? _connectedBody;

    /// <summary>The position on this body.</summary>
    public Vector3 Anchor;

    /// <summary>The position on the other body. Computed if <see cref="AutoAnchor"/> is set.</summary>
    public Vector3 ConnectedAnchor;
    public bool AutoAnchor = true;

    /// <summary>The axis along the limb, in local space.</summary>
    public Vector3 Axis = Vector3.UnitX;

    /// <summary>The axis of the first swing, perpendicular to the limb.</summary>
    public Vector3 SwingAxis = Vector3.UnitY;

    /// <summary>In degrees.</summary>
    public float LowTwist = -20;
    public float HighTwist = 70;
    public float Swing1 = 40;
    public float Swing2 = 40;

    public LimbSpring TwistSpring = new();
    public LimbSpring SwingSpring = new();

    /// <summary>The force or torque at which it breaks, in newtons and newton metres.</summary>
    public float BreakForce = float.PositiveInfinity;
    public float BreakTorque = float.PositiveInfinity;

    /// <summary>The two bodies collide with each other.</summary>
    public bool EnableCollision;

    /// <summary>The rotation of this body relative to the other one when they were connected.</summary>
    internal Quaternion RestTurn = Quaternion.Identity;

    /// <summary>The simulation's data for the joint, while both bodies are simulated.</summary>
    internal JointPart? Part;

    /// <summary>Whether the simulation has the joint in its list.</summary>
    internal bool IsKnown;

    [Field]
    public Body? ConnectedBody
    {
        get => _connectedBody;
        set
        {
            _connectedBody = value;
            if (value == null)
            {
                Leave();
                return;
            }
            RestTurn = Quaternion.Conjugate(value.Transform.Rotation) * Transform.Rotation;
            if (AutoAnchor)
                ConnectedAnchor = value.Transform.InverseTransformPoint(Transform.TransformPoint(Anchor));
            if (IsAttached)
                Simulation.Current.Joints.Add(this);
        }
    }

    private void Leave()
    {
        if (IsAttached)
            Simulation.Current.Joints.Remove(this);
    }

    internal override void Attach()
    {
        if (_connectedBody != null)
            Simulation.Current.Joints.Add(this);
    }

    internal override void Detach() => Simulation.Current.Joints.Remove(this);
}
