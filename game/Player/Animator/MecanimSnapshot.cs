namespace Korvanth.Vashmere.Player;

/// <summary>The state of a player's animator as other clients receive it.</summary>
public sealed class MecanimSnapshot : GameMessageBase
{
    public MecanimStateMessage Message = new();

    public override void Deserialize(NetReader reader)
    {
        Message.Time = Time;
        Message.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer) => Message.Serialize(writer);
}
