namespace Korvanth.Vashmere.Player.Test;

/// <summary>Attaches a body to a weapon, to test how charms swing.</summary>
public sealed class TrinketTest : Component
{
    [Field]
    private Transform _weaponTransform = null!;

    [Field]
    private Body _rigidbody = null!;

    protected override void OnPhysicsStep() => _rigidbody.MovePosition(_weaponTransform.Position);
}
