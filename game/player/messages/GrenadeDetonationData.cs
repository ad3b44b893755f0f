/*
 * Carries the ids of exploded grenades and their positions between clients as two parallel arrays,
 * joined by index. Ids are written and read first, so Serialize and Deserialize must keep the same
 * order.
 */
namespace Korvanth.Vashmere.Networking;

/// <summary>Exploded grenades and their positions. Both arrays have the same order.</summary>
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
