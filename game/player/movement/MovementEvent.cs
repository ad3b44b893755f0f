namespace Korvanth.Vashmere.Player;

/// <summary>What the other sides of a player, and other clients, hear of his movement.</summary>
public enum MovementEventKind : byte
{
    Crouched,
    Jumped,
    Landed,
    StoodUp,
}

public sealed class MovementEvent : TimedEventMessage<MovementEventPayload>;

public sealed class MovementEventPayload : NetMessage
{
    /// <summary>Seconds of the fall that a landing ends; 0 for everything else.</summary>
    public float value;

    public override void Deserialize(NetReader reader) => value = reader.ReadFloat();

    public override void Serialize(NetWriter writer) => writer.Write(value);
}
