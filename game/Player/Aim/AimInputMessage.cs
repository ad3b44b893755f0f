namespace Korvanth.Vashmere.Player;

public enum AimInputKind : byte
{
    TargetAngle,
    DeltaAngle,
}

/// <summary>How far the player turned their view in one step.</summary>
public sealed class AimInputMessage : NetMessage
{
    public AimInputKind kind;
    public Vector3 value;

    /// <summary>The pitch (up is positive) and yaw in degrees.</summary>
    public Vector2 delta;

    public override void Deserialize(NetReader reader)
    {
        kind = (AimInputKind)reader.ReadByte();
        value = reader.ReadVector3();
        delta = reader.ReadVector2();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((byte)kind);
        writer.Write(value);
        writer.Write(delta);
    }
}
