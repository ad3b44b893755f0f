/*
 * Defines how timed events travel: the kind byte, the time, then any payload. Only values are
 * written, without names, so each Deserialize must read in exactly the order its Serialize writes.
 */
namespace Korvanth.Vashmere.Networking;

/// <summary>An event at a certain time on the sender's clock.</summary>
public abstract class TimedEventMessage : NetMessage
{
    public byte kind;

    /// <summary>In seconds.</summary>
    public float time;

    public override void Deserialize(NetReader reader)
    {
        kind = reader.ReadByte();
        time = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(kind);
        writer.Write(time);
    }
}

/// <typeparam name="T">Further data about the event.</typeparam>
public class TimedEventMessage<T> : TimedEventMessage
    where T : NetMessage, new()
{
    /// <summary>
    /// Created up front because Deserialize fills this instance in place; reading the same message
    /// again overwrites it.
    /// </summary>
    public T payload = new();

    public override void Deserialize(NetReader reader)
    {
        base.Deserialize(reader);
        payload.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        base.Serialize(writer);
        payload.Serialize(writer);
    }
}

public sealed class BytePayload : NetMessage
{
    public byte value;

    /// <summary>
    /// Serialize packs only 0 to 255, so the cast back to byte loses nothing.
    /// </summary>
    public override void Deserialize(NetReader reader) => value = (byte)reader.ReadPacked();

    public override void Serialize(NetWriter writer) => writer.WritePacked(value);
}
