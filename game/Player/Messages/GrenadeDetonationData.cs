namespace Korvanth.Vashmere.Networking;

/// <summary>Grenades that have exploded, and their positions. The same index in both arrays means the same grenade.</summary>
public sealed class GrenadeDetonationData : NetMessage
{
    public int[]? grenadeIds;
    public Vector3[]? positions;

    public override void Deserialize(NetReader reader)
    {
        grenadeIds = GeneratedNetworkCode.ReadArrayInt32(reader);
        positions = GeneratedNetworkCode.ReadArrayVector3(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        GeneratedNetworkCode.WriteArrayInt32(writer, grenadeIds);
        GeneratedNetworkCode.WriteArrayVector3(writer, positions);
    }
}
