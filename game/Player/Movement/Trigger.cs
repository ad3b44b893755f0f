namespace Korvanth.Vashmere.Player;

/// <summary>Detects whether something is in the space that a player needs to stand up.</summary>
public sealed class Trigger : Component
{
    private bool _stayedThisStep;

    public bool Collides { get; private set; }

    protected override void OnCreated()
    {
        // Only objects with a body report contacts.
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
