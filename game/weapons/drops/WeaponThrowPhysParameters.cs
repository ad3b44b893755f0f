namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon leaves its owner, beside his eyes: thrown away, or fallen from his hand.</summary>
public sealed class WeaponThrowPhysParameters
{
    [Field]
    private Vector3 _throwRotation;

    [Field]
    private Vector3 _throwOffset = new(0.072f, 0, 0.436f);

    [Field]
    private Vector3 _throwVelocity = new(0, 1.5f, 5);

    [Field]
    private Vector3 _throwAngularVelocity = new(3, -1, 0);

    [Field]
    private Vector3 _dropVelocity = new(0, 0.1f, 1.2f);

    [Field]
    private Vector3 _dropAngularVelocity = new(3, 1, 0);

    /// <summary>Degrees.</summary>
    public Vector3 ThrowRotation
    {
        get => _throwRotation;
        set => _throwRotation = value;
    }

    public Vector3 ThrowOffset
    {
        get => _throwOffset;
        set => _throwOffset = value;
    }

    public Vector3 ThrowVelocity
    {
        get => _throwVelocity;
        set => _throwVelocity = value;
    }

    /// <summary>Radians per second.</summary>
    public Vector3 ThrowAngularVelocity
    {
        get => _throwAngularVelocity;
        set => _throwAngularVelocity = value;
    }

    public Vector3 DropVelocity
    {
        get => _dropVelocity;
        set => _dropVelocity = value;
    }

    public Vector3 DropAngularVelocity
    {
        get => _dropAngularVelocity;
        set => _dropAngularVelocity = value;
    }
}
