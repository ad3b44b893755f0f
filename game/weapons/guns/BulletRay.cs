namespace Korvanth.Vashmere.Weapons;

/// <summary>The way of one bullet or pellet, from the eye of its shooter.</summary>
public sealed class BulletRay : NetMessage
{
    public Vector3 Origin;

    /// <summary>One metre long.</summary>
    public Vector3 Direction;

    public override void Deserialize(NetReader reader)
    {
        Origin = reader.ReadVector3();
        Direction = reader.ReadVector3();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(Origin);
        writer.Write(Direction);
    }
}
