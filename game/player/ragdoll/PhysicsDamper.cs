namespace Korvanth.Vashmere.Player;

/// <summary>Muscles that are not quite limp: brakes a bone's turning against the one that bears it, and never turns it back.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsDamper : Component
{
    [Runtime]
    public Body? ParentRigidbody;

    /// <summary>Radians per second squared that it takes, over the speed of turning.</summary>
    public Curve DamperCurve = Curve.One;
    public float Mult = 1;

    private Body _body = null!;

    protected override void OnCreated() => _body = this.GetRequireComponent<Body>();

    protected override void OnPhysicsStep()
    {
        var turning = _body.AngularVelocity;
        if (ParentRigidbody != null)
            turning -= ParentRigidbody.AngularVelocity;
        var speed = turning.Length();
        var braked = Math.Min(speed, DamperCurve.Evaluate(speed) * Time.Delta * Mult);
        _body.AddTorque(Maths.Normalize(turning) * -braked, ForceKind.VelocityChange);
    }
}
