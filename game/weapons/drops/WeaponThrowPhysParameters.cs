namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon leaves its player, measured from the eyes: thrown away, or dropped in death.</summary>
public sealed class WeaponThrowPhysParameters
{
    [Field]
    private Vector3 _throwRotation;

    /// <summary>Where a weapon that is thrown away leaves its owner: metres to the right, up and ahead of the eye.</summary>
    [Field]
    private Vector3 _throwOffset = new(0.072f, 0, 0.436f);

    /// <summary>Metres per second to the right, up and ahead of a weapon that is thrown away.</summary>
    [Field]
    private Vector3 _throwVelocity = new(0, 1.5f, 5);

    [Field]
    private Vector3 _throwAngularVelocity = new(3, -1, 0);

    /// <summary>Metres per second to the right, up and ahead of a weapon whose owner dies.</summary>
    [Field]
    private Vector3 _dropVelocity = new(0, 0.1f, 1.2f);

    /// <summary>How a weapon whose owner dies turns, in radians per second.</summary>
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
