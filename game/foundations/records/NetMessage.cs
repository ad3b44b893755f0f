namespace Korvanth.Vashmere.Networking;

/// <summary>A record that writes itself into bytes and reads itself back. The bytes are its fields and nothing else: what they are follows from where they travel.</summary>
public abstract class NetMessage
{
    public virtual void Deserialize(NetReader reader) { }

    public virtual void Serialize(NetWriter writer) { }

    /// <summary>Exactly the bytes of this message, as calls carry them.</summary>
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

/// <summary>A message that was true at a certain time of its sender.</summary>
public class GameMessageBase : NetMessage
{
    /// <summary>Seconds of the sender's own clock.</summary>
    public float Time;

    public override void Deserialize(NetReader reader) => Time = reader.ReadFloat();

    public override void Serialize(NetWriter writer) => writer.Write(Time);
}

public sealed class BlankMessage : NetMessage;
