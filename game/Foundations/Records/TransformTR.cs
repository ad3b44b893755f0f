namespace Korvanth.Vashmere.Common;

/// <summary>Position and rotation in Euler angles. Several objects may share an instance: clone it before you change it.</summary>
public sealed class TransformTR : NetMessage
{
    public Vector3 pos;
    public Vector3 rot;

    public TransformTR Clone() => (TransformTR)MemberwiseClone();

    public override void Deserialize(NetReader reader)
    {
        pos = reader.ReadVector3();
        rot = reader.ReadVector3();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(pos);
        writer.Write(rot);
    }
}
