namespace Korvanth.Vashmere.Player;

/// <summary>Slows down a bone's rotation relative to its parent, like muscles that are not quite limp.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsDamper : Component
{
    [Runtime]
    public Body? ParentRigidbody;

    /// <summary>The deceleration in radians per second squared, by the speed of the rotation.</summary>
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
