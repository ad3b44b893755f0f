namespace Korvanth.Vashmere.Networking;

/// <summary>A record that writes and reads its own bytes. The bytes contain only the fields, without a type.</summary>
public abstract class NetMessage
{
    public virtual void Deserialize(NetReader reader) { }

    public virtual void Serialize(NetWriter writer) { }

    /// <summary>Contains exactly the bytes of this message.</summary>
    public byte[] ToBytes()
    {
        var writer = new NetWriter();
        Serialize(writer);
        return writer.ToArray();
    }

    public static T FromBytes<T>(byte[] bytes)
        where T : NetMessage, new()
    {
        var message = new T();
        message.Deserialize(new NetReader(bytes));
        return message;
    }
}

/// <summary>A message with the time of its sender.</summary>
public class GameMessageBase : NetMessage
{
    /// <summary>Seconds on the sender's own clock.</summary>
    public float Time;

    public override void Deserialize(NetReader reader) => Time = reader.ReadFloat();

    public override void Serialize(NetWriter writer) => writer.Write(Time);
}

public sealed class BlankMessage : NetMessage;
