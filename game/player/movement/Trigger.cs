namespace Korvanth.Vashmere.Player;

/// <summary>Feels whether something stands in the room that a player needs to be upright.</summary>
public sealed class Trigger : Component
{
    private bool _stayedThisStep;

    public bool Collides { get; private set; }

    protected override void OnCreated()
    {
        // Only what has a body reports whom it touches.
        var body = AddComponent<Body>();
        (body.IsKinematic, body.Mass, body.UseGravity) = (true, 0, false);
    }

    protected override void OnPhysicsStep()
    {
        Collides = _stayedThisStep;
        _stayedThisStep = false;
    }

    protected override void OnTriggerStay(Collider other) => Collides = _stayedThisStep = true;

    protected override void OnDisabled() => Collides = _stayedThisStep = false;
}
