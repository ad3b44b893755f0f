namespace Korvanth.Vashmere.Weapons;

/// <summary>How weapons leave a player, relative to the eyes: thrown away or dropped by dying.</summary>
public sealed class WeaponThrowPhysParameters
{
    [Field]
    private Vector3 _throwRotation;

    /// <summary>Where a thrown weapon starts, in metres to the right of, above and in front of the eyes.</summary>
    [Field]
    private Vector3 _throwOffset = new(0.072f, 0, 0.436f);

    /// <summary>The velocity of a thrown weapon to the right, up and forward, in metres per second.</summary>
    [Field]
    private Vector3 _throwVelocity = new(0, 1.5f, 5);

    [Field]
    private Vector3 _throwAngularVelocity = new(3, -1, 0);

    /// <summary>The velocity of a weapon whose owner dies to the right, up and forward, in metres per second.</summary>
    [Field]
    private Vector3 _dropVelocity = new(0, 0.1f, 1.2f);

    /// <summary>The rotation of a weapon whose owner dies, in radians per second.</summary>
    [Field]
    private Vector3 _dropAngularVelocity = new(3, 1, 0);

    /// <summary>In degrees.</summary>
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

    /// <summary>In radians per second.</summary>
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
