namespace Korvanth.Vashmere.Player;

/// <summary>A player's position and movement state.</summary>
public sealed class MovementSnapshot : GameMessageBase
{
    public Vector3 Position;

    /// <summary>The rotation of the model relative to the player, in degrees. Only the yaw is sent.</summary>
    public Vector3 Rotation;

    /// <summary>In metres per second.</summary>
    public Vector3 Velocity;
    public MovementStateId StateId;

    /// <summary>When the current state began, by the player's clock.</summary>
    public float StateStartTime;

    /// <summary>The events since the previous snapshot.</summary>
    public MovementEvent[] StateEvents = [];

    public override void Deserialize(NetReader reader)
    {
        Position = reader.ReadVector3();
        if (NetSyncFlags.CompactSync)
        {
            Rotation = new(0, NetCompression.DecompressHundredths(reader.ReadInt16()), 0);
            Velocity = new(Speed(), Speed(), Speed());
        }
        else
        {
            Rotation = reader.ReadVector3();
            Velocity = reader.ReadVector3();
        }
        StateId = (MovementStateId)reader.ReadByte();
        StateStartTime = reader.ReadFloat();
        StateEvents = new MovementEvent[reader.ReadByte()];
        for (var i = 0; i < StateEvents.Length; i++)
            (StateEvents[i] = new MovementEvent()).Deserialize(reader);

        float Speed() => NetCompression.DecompressHundredths2(reader.ReadInt16());
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(Position);
        if (NetSyncFlags.CompactSync)
        {
            writer.Write(NetCompression.CompressAngle(Rotation.Y));
            writer.Write(NetCompression.CompressSigned100(Velocity.X));
            writer.Write(NetCompression.CompressSigned100(Velocity.Y));
            writer.Write(NetCompression.CompressSigned100(Velocity.Z));
        }
        else
        {
            writer.Write(Rotation);
            writer.Write(Velocity);
        }
        writer.Write((byte)StateId);
        writer.Write(StateStartTime);
        writer.Write((byte)StateEvents.Length);
        foreach (var happened in StateEvents)
            happened.Serialize(writer);
    }
}
