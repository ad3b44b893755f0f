namespace Korvanth.Vashmere.Weapons;

/// <summary>What others need to show the weapon in a player's hands.</summary>
public abstract class WeaponSnapshot : NetMessage
{
    /// <summary>Of the player's snapshot that carries this one; it does not travel again.</summary>
    public float time;

    /// <summary>What was heard of the weapon's parts since the last time, in order.</summary>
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

/// <summary>What a gun has done since the last time, and what it does now.</summary>
public sealed class GunSnapshot : WeaponSnapshot
{
    /// <summary>Oldest first.</summary>
    public List<SyncShotData> shotEvents = [];
    public short magazineAmmo;
    public short reserveAmmo;

    /// <summary>States with the times at which the gun came to them, on its carrier's clock.</summary>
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

/// <summary>Says only that there is one in the hand.</summary>
public sealed class GrenadeSnapshot : WeaponSnapshot;
