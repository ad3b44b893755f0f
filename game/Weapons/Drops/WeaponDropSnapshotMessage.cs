/*
 * Sends a batch of weapons as a count followed by one record per weapon. Nothing in the data names
 * a field, so Serialize and Deserialize must keep the same order and widths.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>Several weapons that appear at once and belong to nobody. The same index in all arrays means the same weapon.</summary>
public sealed class WeaponDropSnapshotMessage : NetMessage
{
    public WeaponId[] WeaponIds = [];
    public Vector3[] Positions = [];

    /// <summary>In degrees.</summary>
    public Vector3[] Rotations = [];
    public Vector3[] Velocities = [];
    public short[] ReserveAmmoList = [];
    public short[] MagazineAmmoList = [];

    public override void Deserialize(NetReader reader)
    {
        var count = reader.ReadInt16();
        // Checked before the count becomes an array size. Zero is allowed and gives six empty
        // arrays.
        if (count < 0)
            throw new IndexOutOfRangeException($"There cannot be {count} weapons.");
        (WeaponIds, Positions, Rotations, Velocities) = (new WeaponId[count], new Vector3[count], new Vector3[count], new Vector3[count]);
        (ReserveAmmoList, MagazineAmmoList) = (new short[count], new short[count]);
        for (var i = 0; i < count; i++)
        {
            // One byte per id, matching the cast in Serialize, so only ids from 0 to 255 arrive
            // unchanged.
            WeaponIds[i] = (WeaponId)reader.ReadByte();
            Positions[i] = reader.ReadVector3();
            Rotations[i] = reader.ReadVector3();
            Velocities[i] = reader.ReadVector3();
            ReserveAmmoList[i] = reader.ReadInt16();
            MagazineAmmoList[i] = reader.ReadInt16();
        }
    }

    public override void Serialize(NetWriter writer)
    {
        // WeaponIds alone sets the count. The other five arrays need an entry for each of its
        // indices.
        writer.Write((short)WeaponIds.Length);
        for (var i = 0; i < WeaponIds.Length; i++)
        {
            writer.Write((byte)WeaponIds[i]);
            writer.Write(Positions[i]);
            writer.Write(Rotations[i]);
            writer.Write(Velocities[i]);
            writer.Write(ReserveAmmoList[i]);
            writer.Write(MagazineAmmoList[i]);
        }
    }
}
