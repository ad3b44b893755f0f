namespace Korvanth.Vashmere.Player;

/// <summary>Movement events, for the player's other controllers and for other clients.</summary>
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
    /// <summary>For a landing the duration of the fall in seconds, otherwise 0.</summary>
    public float value;

    public override void Deserialize(NetReader reader) => value = reader.ReadFloat();

    public override void Serialize(NetWriter writer) => writer.Write(value);
}
