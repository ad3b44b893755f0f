namespace Korvanth.Vashmere.Player.Test;

/// <summary>Rotates a body at a constant speed and logs its actual speed.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsTest : Component
{
    [Field]
    public bool XRotationEnabled;

    /// <summary>In degrees per second, about the vertical axis.</summary>
    [Field]
    public float XRotationSpeed;

    [Field]
    public float XTorque;

    [Field]
    public bool YRotationEnabled;

    [Field]
    public float YTorque;

    [Field]
    public bool ZRotationEnabled;

    [Field]
    public float ZTorque;

    private static readonly Log _log = Log.GetLogger(nameof(PhysicsTest));

    private Body _body = null!;

    protected override void OnCreated() => _body = this.GetRequireComponent<Body>();

    protected override void OnPhysicsStep()
    {
        if (XRotationEnabled)
            _body.MoveRotation(Maths.Euler(0, XRotationSpeed * Time.Delta, 0) * Transform.Rotation);
        if (YRotationEnabled)
            _body.AddTorque(new(0, YTorque, 0));
        if (ZRotationEnabled)
            _body.AddTorque(new(0, 0, ZTorque));
        _log.Info("ang vel : " + _body.AngularVelocity);
    }
}

/// <summary>Sets a body's angular velocity when <see cref="ApplyVelocity"/> is true.</summary>
[Needs(typeof(Body))]
public sealed class AngularVelocityTest : Component
{
    /// <summary>Set it to true to apply the velocity once.</summary>
    [Field]
    public bool ApplyVelocity;

    [Field]
    public Vector3 Velocity;

    private Body _body = null!;

    protected override void OnCreated() => _body = this.GetRequireComponent<Body>();

    protected override void OnFrame()
    {
        if (!ApplyVelocity)
            return;
        ApplyVelocity = false;
        _body.AngularVelocity = Velocity;
    }
}
