namespace Korvanth.Engine;

/// <summary>Pulls a limb back from its limit instead of stopping it dead.</summary>
public sealed class LimbSpring
{
    /// <summary>0: the limit is hard.</summary>
    public float Spring;
    public float Damper;
}

/// <summary>
/// Ties a body to another like a limb: it turns about its own length within the two twists and tilts within the two swings. All
/// angles count from the pose in which <see cref="ConnectedBody"/> was set.
/// </summary>
[Needs(typeof(Body))]
public sealed class LimbJoint : Component
{
    private Body? _connectedBody;

    /// <summary>Where the joint sits on this body.</summary>
    public Vector3 Anchor;

    /// <summary>Where it sits on the other one; found by itself when <see cref="AutoAnchor"/> is on.</summary>
    public Vector3 ConnectedAnchor;
    public bool AutoAnchor = true;

    /// <summary>Along the limb, in this body's space.</summary>
    public Vector3 Axis = Vector3.UnitX;

    /// <summary>Across it: the axis of the first swing.</summary>
    public Vector3 SwingAxis = Vector3.UnitY;

    /// <summary>In degrees.</summary>
    public float LowTwist = -20;
    public float HighTwist = 70;
    public float Swing1 = 40;
    public float Swing2 = 40;

    public LimbSpring TwistSpring = new();
    public LimbSpring SwingSpring = new();

    /// <summary>Newtons and newton metres at which it breaks.</summary>
    public float BreakForce = float.PositiveInfinity;
    public float BreakTorque = float.PositiveInfinity;

    /// <summary>Whether the two bodies collide with each other.</summary>
    public bool EnableCollision;

    /// <summary>Rotation of this body relative to the other one when they were joined.</summary>
    internal Quaternion RestTurn = Quaternion.Identity;

    /// <summary>What the simulation keeps for it, while both bodies take part.</summary>
    internal JointPart? Part;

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
                Simulation.Current.Add(this);
        }
    }

    private void Leave()
    {
        if (IsAttached)
            Simulation.Current.Remove(this);
    }

    internal override void Attach()
    {
        if (_connectedBody != null)
            Simulation.Current.Add(this);
    }

    internal override void Detach() => Simulation.Current.Remove(this);
}
