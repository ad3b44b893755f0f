using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Networking;

/// <summary>A hit on one target, with one record for each bullet.</summary>
public sealed class NetworkMessage : NetMessage
{
    /// <summary>The position of the target when the shot was computed. Only guns set it.</summary>
    public Vector3 position;
    public Vector3 direction;
    public WeaponId weaponId;

    /// <summary>The number of the player whose weapon it is, or 0 for grenades and the bomb.</summary>
    public int playerId;
    public InventoryId skinId;

    /// <summary>The hits. Sent messages have at least one.</summary>
    public BulletHitData[]? hits;

    public BulletHitData GetFirst() => hits![0];

    public override void Deserialize(NetReader reader)
    {
        position = reader.ReadVector3();
        direction = reader.ReadVector3();
        weaponId = (WeaponId)reader.ReadInt32();
        playerId = (int)reader.ReadPacked();
        skinId = (InventoryId)reader.ReadInt32();
        hits = GeneratedNetworkCode.ReadArrayBulletHitData(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(position);
        writer.Write(direction);
        writer.Write((int)weaponId);
        writer.WritePacked(playerId);
        writer.Write((int)skinId);
        GeneratedNetworkCode.WriteArrayBulletHitData(writer, hits);
    }
}

/// <summary>The hit of one bullet.</summary>
public sealed class BulletHitData : NetMessage
{
    private const int MostDamage = 500;

    /// <summary>The start of the bullet's path, or zero for explosions.</summary>
    public Vector3 origin;
    public Vector3 point;

    /// <summary>The impulse on the body of a killed player.</summary>
    public float impulse;

    /// <summary>The damage before armour.</summary>
    public int damage;
    public float armorPenetration;
    public BipedBone bone;

    /// <summary>Whether the bullet had gone through something before.</summary>
    public bool penetrated;

    /// <summary>The part of the damage that armour absorbs, if there is enough of it.</summary>
    public int GetAbsorbedDamage() => (int)((GameplayConstants.PercentScale - armorPenetration) * damage / GameplayConstants.PercentScale);

    /// <summary>Limits the values to what weapons can do, because other clients could send anything.</summary>
    public void KeepWithinReason()
    {
        damage = damage is > MostDamage or < -MostDamage ? MostDamage : Math.Abs(damage);
        armorPenetration = Math.Clamp(armorPenetration, 0, 100);
    }

    public override void Deserialize(NetReader reader)
    {
        origin = reader.ReadVector3();
        point = reader.ReadVector3();
        impulse = reader.ReadFloat();
        damage = (int)reader.ReadPacked();
        armorPenetration = reader.ReadFloat();
        bone = (BipedBone)reader.ReadInt32();
        penetrated = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(origin);
        writer.Write(point);
        writer.Write(impulse);
        writer.WritePacked(damage);
        writer.Write(armorPenetration);
        writer.Write((int)bone);
        writer.Write(penetrated);
    }
}
