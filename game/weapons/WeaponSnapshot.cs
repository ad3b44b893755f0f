namespace Korvanth.Vashmere.Weapons;

/// <summary>The state of a weapon in a player's hand, for other clients.</summary>
public abstract class WeaponSnapshot : NetMessage
{
    /// <summary>The time of the player's snapshot. Not sent a second time.</summary>
    public float time;

    /// <summary>The sounds of the weapon's parts since the last snapshot, in order.</summary>
    public TimedEventMessage<BytePayload>[] animationEvents = [];

    protected void ReadAnimationEvents(NetReader reader)
    {
        animationEvents = new TimedEventMessage<BytePayload>[reader.ReadByte()];
        for (var i = 0; i < animationEvents.Length; i++)
            (animationEvents[i] = new()).Deserialize(reader);
    }

    protected void WriteAnimationEvents(NetWriter writer)
    {
        writer.Write((byte)animationEvents.Length);
        foreach (var heard in animationEvents)
            heard.Serialize(writer);
    }
}

/// <summary>What a gun has done since the last snapshot, and its current state.</summary>
public sealed class GunSnapshot : WeaponSnapshot
{
    /// <summary>Oldest first.</summary>
    public List<SyncShotData> shotEvents = [];
    public short magazineAmmo;
    public short reserveAmmo;

    /// <summary>Each state comes with the time when it began, on the player's own clock.</summary>
    public byte gunState;
    public float gunStateTime;
    public byte aimState;
    public float aimStateTime;

    public override void Deserialize(NetReader reader)
    {
        var count = reader.ReadInt16();
        shotEvents.Clear();
        for (var i = 0; i < count; i++)
        {
            var happened = new SyncShotData();
            happened.Deserialize(reader);
            shotEvents.Add(happened);
        }
        magazineAmmo = reader.ReadInt16();
        reserveAmmo = reader.ReadInt16();
        (gunState, gunStateTime) = (reader.ReadByte(), reader.ReadFloat());
        (aimState, aimStateTime) = (reader.ReadByte(), reader.ReadFloat());
        ReadAnimationEvents(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((short)shotEvents.Count);
        foreach (var happened in shotEvents)
            happened.Serialize(writer);
        writer.Write(magazineAmmo);
        writer.Write(reserveAmmo);
        writer.Write(gunState);
        writer.Write(gunStateTime);
        writer.Write(aimState);
        writer.Write(aimStateTime);
        WriteAnimationEvents(writer);
    }
}

public sealed class KnifeSnapshot : WeaponSnapshot
{
    public override void Deserialize(NetReader reader) => ReadAnimationEvents(reader);

    public override void Serialize(NetWriter writer) => WriteAnimationEvents(writer);
}

/// <summary>A grenade has no further state.</summary>
public sealed class GrenadeSnapshot : WeaponSnapshot;
