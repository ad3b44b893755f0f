/*
 * Messages that carry a kind byte, a time and, in the generic form, a payload across the network.
 * Reading mirrors writing value by value, so both sides must change together.
 */
namespace Korvanth.Vashmere.Networking;

/// <summary>An event with the time at which it happened.</summary>
public abstract class TimedEventMessage : NetMessage
{
    public byte kind;

    /// <summary>In seconds, by the sender's clock.</summary>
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

/// <typeparam name="T">The type of the event's data.</typeparam>
public class TimedEventMessage<T> : TimedEventMessage
    where T : NetMessage, new()
{
    /// <summary>
    /// Created up front because Deserialize fills this object instead of making one.
    /// </summary>
    public T payload = new();

    public override void Deserialize(NetReader reader)
    {
        // The base reads kind and time first, as Serialize writes them; swapping the calls would
        // misread the bytes.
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

    public override void Deserialize(NetReader reader) => value = (byte)reader.ReadPacked();

    public override void Serialize(NetWriter writer) => writer.WritePacked(value);
}
