namespace Korvanth.Vashmere.Player.Test;

/// <summary>Turns one body steadily and writes down how fast it really turns.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsTest : Component
{
    [Field]
    public bool XRotationEnabled;

    /// <summary>Degrees a second, about the vertical.</summary>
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

/// <summary>Gives a body a spin whenever it is asked for.</summary>
[Needs(typeof(Body))]
public sealed class AngularVelocityTest : Component
{
    /// <summary>Goes off by itself.</summary>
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
