namespace Korvanth.Vashmere.Weapons;

/// <summary>The state of the bomb in a player's hands.</summary>
public sealed class BombStateMessage : WeaponSnapshot
{
    public BombState State;

    /// <summary>The progress of planting, from 0 to 1.</summary>
    public float Progress;

    public override void Deserialize(NetReader reader)
    {
        State = (BombState)reader.ReadByte();
        Progress = reader.ReadFloat();
        ReadAnimationEvents(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((byte)State);
        writer.Write(Progress);
        WriteAnimationEvents(writer);
    }
}
