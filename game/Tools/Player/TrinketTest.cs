namespace Korvanth.Vashmere.Player.Test;

/// <summary>Moves a body along with a weapon, to see how a charm on it swings.</summary>
public sealed class TrinketTest : Component
{
    [Field]
    private Transform _weaponTransform = null!;

    [Field]
    private Body _rigidbody = null!;

    protected override void OnPhysicsStep() => _rigidbody.MovePosition(_weaponTransform.Position);
}
