namespace Korvanth.Vashmere.Player.Test;

/// <summary>Rotates a body at a constant speed and logs its real speed.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsTest : Component
{
    public bool XRotationEnabled;

    /// <summary>Degrees per second around the vertical axis.</summary>
    public float XRotationSpeed;
    public float XTorque;
    public bool YRotationEnabled;
    public float YTorque;
    public bool ZRotationEnabled;
    public float ZTorque;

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
        EngineLog.Info("ang vel : " + _body.AngularVelocity);
    }
}

/// <summary>Rotates a body on request.</summary>
[Needs(typeof(Body))]
public sealed class AngularVelocityTest : Component
{
    /// <summary>Applies the velocity once, then resets itself.</summary>
    public bool ApplyVelocity;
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
