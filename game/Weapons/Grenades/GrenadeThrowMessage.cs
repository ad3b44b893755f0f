namespace Korvanth.Vashmere.Weapons;

/// <summary>Describes a throw, so that every client can simulate the same grenade.</summary>
public sealed class GrenadeThrowMessage : NetMessage
{
    public WeaponId weaponId;

    /// <summary>The position of the thrower's eyes.</summary>
    public Vector3 position;

    /// <summary>The direction of the throw. It need not be normalized.</summary>
    public Vector3 direction;
    public ThrowType throwType;

    /// <summary>The thrower's speed in metres per second.</summary>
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
