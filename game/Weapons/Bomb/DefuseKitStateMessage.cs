namespace Korvanth.Vashmere.Weapons;

/// <summary>Sent as a number of four bytes.</summary>
public enum DefuseKitState : byte
{
    None,
    Defusing,
}

/// <summary>The state of a defuse kit as other clients receive it.</summary>
public sealed class DefuseKitStateMessage : WeaponSnapshot
{
    public DefuseKitState State;

    /// <summary>The progress of defusing, from 0 to 1.</summary>
    public float Progress;

    public override void Deserialize(NetReader reader)
    {
        State = (DefuseKitState)reader.ReadInt32();
        Progress = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((int)State);
        writer.Write(Progress);
    }
}
