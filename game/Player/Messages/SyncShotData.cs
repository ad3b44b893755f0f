using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Networking;

/// <summary>A shot, or the end of firing, as other clients show it.</summary>
public sealed class SyncShotData : NetMessage
{
    public const byte Fired = 0;
    public const byte Stopped = 1;

    public byte kind;

    /// <summary>In seconds, by the gun's clock.</summary>
    public float time;

    /// <summary>One record for each bullet.</summary>
    public SingleShotData[]? shots;

    public override void Deserialize(NetReader reader)
    {
        kind = (byte)reader.ReadPacked();
        time = reader.ReadFloat();
        shots = GeneratedNetworkCode.ReadArraySingleShotData(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.WritePacked(kind);
        writer.Write(time);
        GeneratedNetworkCode.WriteArraySingleShotData(writer, shots);
    }
}

/// <summary>The path of one bullet.</summary>
public sealed class SingleShotData : NetMessage
{
    public Vector3 start;
    public Vector3 end;

    /// <summary>The impacts in the order in which the bullet hit them.</summary>
    public SurfaceHit[]? surfaceHits;

    /// <summary>The recoil after this bullet.</summary>
    public RecoilSyncData? recoil;

    public override void Deserialize(NetReader reader)
    {
        start = reader.ReadVector3();
        end = reader.ReadVector3();
        surfaceHits = GeneratedNetworkCode.ReadArraySurfaceHit(reader);
        recoil = GeneratedNetworkCode.ReadRecoilSyncData(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(start);
        writer.Write(end);
        GeneratedNetworkCode.WriteArraySurfaceHit(writer, surfaceHits);
        GeneratedNetworkCode.WriteRecoilSyncData(writer, recoil!);
    }
}

/// <summary>One impact on a surface.</summary>
public sealed class SurfaceHit : NetMessage
{
    public Vector3 point;
    public Vector3 normal;
    public SurfaceType surface;

    public override void Deserialize(NetReader reader)
    {
        point = reader.ReadVector3();
        normal = reader.ReadVector3();
        surface = (SurfaceType)reader.ReadInt32();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(point);
        writer.Write(normal);
        writer.Write((int)surface);
    }
}

/// <summary>The current state of a gun's recoil.</summary>
public sealed class RecoilSyncData : NetMessage
{
    public Vector2 offset;
    public float progress;
    public float lastShotTime;
    public float magnitude;

    public override void Deserialize(NetReader reader)
    {
        offset = reader.ReadVector2();
        progress = reader.ReadFloat();
        lastShotTime = reader.ReadFloat();
        magnitude = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(offset);
        writer.Write(progress);
        writer.Write(lastShotTime);
        writer.Write(magnitude);
    }
}
