namespace Korvanth.Vashmere.Weapons;

/// <summary>The path of a bullet or pellet. It starts at the shooter's eyes.</summary>
public sealed class BulletRay : NetMessage
{
    public Vector3 Origin;

    /// <summary>The normalized direction.</summary>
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
