namespace Korvanth.Vashmere.Common;

/// <summary>Position, rotation and scale. The scale of a new instance is zero.</summary>
public sealed class TransformTRS : NetMessage
{
    public Vector3 pos;
    public Vector3 rot;
    public Vector3 scale;

    public Vector3 Pos => pos;
    public Vector3 Rot => rot;
    public Vector3 Scale => scale;

    /// <summary>Takes the position and rotation in the world, but the scale relative to the parent.</summary>
    public static TransformTRS FromTransform(Transform transform) =>
        new()
        {
            pos = transform.Position,
            rot = transform.EulerAngles,
            scale = transform.LocalScale,
        };

    public TransformTRS Clone() => (TransformTRS)MemberwiseClone();

    public override void Deserialize(NetReader reader)
    {
        pos = reader.ReadVector3();
        rot = reader.ReadVector3();
        scale = reader.ReadVector3();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(pos);
        writer.Write(rot);
        writer.Write(scale);
    }
}
