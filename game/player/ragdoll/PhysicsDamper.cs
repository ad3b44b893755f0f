namespace Korvanth.Vashmere.Player;

/// <summary>Simulates muscles: slows the rotation of a bone against its parent, but never reverses it.</summary>
[Needs(typeof(Body))]
public sealed class PhysicsDamper : Component
{
    [Runtime]
    public Body? ParentRigidbody;

    /// <summary>Deceleration in radians per second squared, over the speed of rotation.</summary>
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
