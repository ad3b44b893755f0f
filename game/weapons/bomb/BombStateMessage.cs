namespace Korvanth.Vashmere.Weapons;

/// <summary>The bomb in somebody's hands, as others see it.</summary>
public sealed class BombStateMessage : WeaponSnapshot
{
    public BombState State;

    /// <summary>Of planting, 0 to 1.</summary>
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
