namespace Korvanth.Vashmere.Weapons;

/// <summary>What others need to show the weapon in a player's hands.</summary>
public abstract class WeaponSnapshot : NetMessage
{
    /// <summary>Of the player's snapshot that carries this one; it does not travel again.</summary>
    public float time;

    /// <summary>What was heard of the weapon's parts since the last time, in order.</summary>
    public TimedEventMessage<BytePayload>[]? animationEvents;

    protected void ReadAnimationEvents(NetReader reader)
    {
        animationEvents = new TimedEventMessage<BytePayload>[reader.ReadByte()];
        for (var i = 0; i < animationEvents.Length; i++)
            (animationEvents[i] = new()).Deserialize(reader);
    }

    protected void WriteAnimationEvents(NetWriter writer)
    {
        writer.Write((byte)(animationEvents?.Length ?? 0));
        foreach (var heard in animationEvents ?? [])
            heard.Serialize(writer);
    }
}

public sealed class KnifeSnapshot : WeaponSnapshot
{
    public override void Deserialize(NetReader reader) => ReadAnimationEvents(reader);

    public override void Serialize(NetWriter writer) => WriteAnimationEvents(writer);
}

/// <summary>Says only that there is one in the hand.</summary>
public sealed class GrenadeSnapshot : WeaponSnapshot;
