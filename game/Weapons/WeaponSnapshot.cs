namespace Korvanth.Vashmere.Weapons;

/// <summary>The state of a player's weapon as other clients receive it.</summary>
public abstract class WeaponSnapshot : NetMessage
{
    /// <summary>The time of the player's snapshot that contains this one. It is not serialized a second time.</summary>
    public float time;

    /// <summary>The weapon's sounds since the last snapshot, in order.</summary>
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

/// <summary>The state of a gun and its shots since the last snapshot.</summary>
public sealed class GunSnapshot : WeaponSnapshot
{
    /// <summary>The shots, oldest first.</summary>
    public List<SyncShotData> shotEvents = [];
    public short magazineAmmo;
    public short reserveAmmo;

    /// <summary>Each state comes with the time at which it began, on the clock of the player who holds the gun.</summary>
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

/// <summary>A grenade in a player's hand. It has no further state.</summary>
public sealed class GrenadeSnapshot : WeaponSnapshot;
