namespace Korvanth.Vashmere.Networking;

/// <summary>Something that happened at the sender at a certain time of his.</summary>
/// <typeparam name="T">What else there is to say about it.</typeparam>
public class TimedEventMessage<T> : NetMessage
    where T : NetMessage, new()
{
    public byte kind;
    public float time;
    public T payload = new();

    public override void Deserialize(NetReader reader)
    {
        kind = reader.ReadByte();
        time = reader.ReadFloat();
        payload.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(kind);
        writer.Write(time);
        payload.Serialize(writer);
    }
}

public sealed class BytePayload : NetMessage
{
    public byte value;

    public override void Deserialize(NetReader reader) => value = (byte)reader.ReadPacked();

    public override void Serialize(NetWriter writer) => writer.WritePacked(value);
}
