namespace Korvanth.Vashmere.Weapons;

/// <summary>All that a client needs to let the same grenade fly.</summary>
public sealed class GrenadeThrowMessage : NetMessage
{
    public WeaponId weaponId;

    /// <summary>The thrower's eye.</summary>
    public Vector3 position;

    /// <summary>Of any length.</summary>
    public Vector3 direction;
    public ThrowType throwType;

    /// <summary>Of the thrower, in metres per second.</summary>
    public float movementSpeed;

    public override void Deserialize(NetReader reader)
    {
        weaponId = (WeaponId)reader.ReadInt32();
        position = reader.ReadVector3();
        direction = reader.ReadVector3();
        throwType = (ThrowType)reader.ReadInt32();
        movementSpeed = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((int)weaponId);
        writer.Write(position);
        writer.Write(direction);
        writer.Write((int)throwType);
        writer.Write(movementSpeed);
    }
}
