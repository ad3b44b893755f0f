namespace Korvanth.Vashmere.Weapons;

/// <summary>A dropped weapon and how it flies.</summary>
public sealed class WeaponDropMessage : NetMessage
{
    public WeaponId WeaponId;
    public InventoryId SkinId;

    /// <summary>The number of the weapon's first owner, even if others have carried it since. 0 if there is none.</summary>
    public short OwnerActorNumber;
    public Vector3 Position;

    /// <summary>In degrees.</summary>
    public Vector3 EulerAngles;
    public Vector3 Velocity;

    /// <summary>In radians per second.</summary>
    public Vector3 AngularVelocity;

    /// <summary>The view of the player who drops it, or 0.</summary>
    public int DropperViewId;

    // Only used for guns.
    public short MagazineAmmo;
    public short ReserveAmmo;

    public override void Deserialize(NetReader reader)
    {
        WeaponId = (WeaponId)reader.ReadInt32();
        SkinId = (InventoryId)reader.ReadInt32();
        OwnerActorNumber = (short)reader.ReadPacked();
        Position = reader.ReadVector3();
        EulerAngles = reader.ReadVector3();
        Velocity = reader.ReadVector3();
        AngularVelocity = reader.ReadVector3();
        DropperViewId = (int)reader.ReadPacked();
        MagazineAmmo = (short)reader.ReadPacked();
        ReserveAmmo = (short)reader.ReadPacked();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((int)WeaponId);
        writer.Write((int)SkinId);
        writer.WritePacked(OwnerActorNumber);
        writer.Write(Position);
        writer.Write(EulerAngles);
        writer.Write(Velocity);
        writer.Write(AngularVelocity);
        writer.WritePacked(DropperViewId);
        writer.WritePacked(MagazineAmmo);
        writer.WritePacked(ReserveAmmo);
    }
}
