namespace Korvanth.Vashmere.Player;

/// <summary>What another client's copy of a player's animator must do to look like it.</summary>
public sealed class MecanimSnapshot : GameMessageBase
{
    public MecanimStateMessage Message = new();

    public MecanimSnapshot Clone() => new() { Time = Time, Message = Message.Clone() };

    public override void Deserialize(NetReader reader)
    {
        Message.Time = Time;
        Message.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer) => Message.Serialize(writer);
}
