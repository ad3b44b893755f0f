namespace Korvanth.Vashmere.Player;

/// <summary>How a player holds and points their weapon. The angles are sent separately, as samples or as the newest pair.</summary>
public sealed class AimingData : NetMessage
{
    /// <summary>The progress of the weapon's movement to its position after it was taken out, from 0 to 1.</summary>
    public float weaponTransition = 1;

    /// <summary>From 0 (crouching) to 1 (standing).</summary>
    public float stanceBlend = 1;

    /// <summary>The direction of the view in degrees.</summary>
    public Vector3 lookAngles;

    /// <summary>The rotation of the body in degrees.</summary>
    public Vector3 bodyAngles;

    public TransformTR standingFrom = new();
    public TransformTR crouchingFrom = new();

    /// <summary>The current position of the weapon.</summary>
    public TransformTR weaponOffset = new();
    public float spineRoll;
    public float standShare;

    /// <summary>Makes a shallow copy.</summary>
    public AimingData Clone() => (AimingData)MemberwiseClone();

    public override void Deserialize(NetReader reader)
    {
        if (!NetSyncFlags.CompactSync)
        {
            weaponTransition = reader.ReadFloat();
            stanceBlend = reader.ReadFloat();
            lookAngles = reader.ReadVector3();
            bodyAngles = reader.ReadVector3();
            weaponOffset.Deserialize(reader);
            spineRoll = reader.ReadFloat();
            return;
        }
        weaponTransition = Unit();
        stanceBlend = Unit();
        weaponOffset.pos = new(Unit(), Unit(), Unit());
        weaponOffset.rot = new(Angle(), Angle(), Angle());

        float Unit() => NetCompression.DecompressUnitByte(reader.ReadSByte());
        float Angle() => NetCompression.DecompressAngleByte(reader.ReadSByte());
    }

    public override void Serialize(NetWriter writer)
    {
        if (!NetSyncFlags.CompactSync)
        {
            writer.Write(weaponTransition);
            writer.Write(stanceBlend);
            writer.Write(lookAngles);
            writer.Write(bodyAngles);
            writer.Write(weaponOffset);
            writer.Write(spineRoll);
            return;
        }
        var (pos, rot) = (weaponOffset.pos, weaponOffset.rot);
        foreach (var value in (ReadOnlySpan<float>)[weaponTransition, stanceBlend, pos.X, pos.Y, pos.Z])
            writer.Write(NetCompression.CompressUnitByte(value));
        foreach (var angle in (ReadOnlySpan<float>)[rot.X, rot.Y, rot.Z])
            writer.Write(NetCompression.CompressAngleByte(angle));
    }
}
