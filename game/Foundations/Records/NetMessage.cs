namespace Korvanth.Vashmere.Networking;

/// <summary>
/// A record that serializes itself. The bytes hold only its fields, not its type: the receiver knows the type from the call or property.
/// </summary>
public abstract class NetMessage
{
    public virtual void Deserialize(NetReader reader) { }

    public virtual void Serialize(NetWriter writer) { }

    /// <summary>Serializes this message into an array of exactly its length.</summary>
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

/// <summary>A message with the time at which its content was true.</summary>
public class GameMessageBase : NetMessage
{
    /// <summary>In seconds, by the sender's clock.</summary>
    public float Time;

    public override void Deserialize(NetReader reader) => Time = reader.ReadFloat();

    public override void Serialize(NetWriter writer) => writer.Write(Time);
}

public sealed class BlankMessage : NetMessage;
