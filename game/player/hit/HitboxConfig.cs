namespace Korvanth.Vashmere.Player;

public enum HitboxType
{
    Box,
    Capsule,
    Mesh,
}

/// <summary>The shape of one part of a body, in its bone's space.</summary>
public sealed class HitboxConfig
{
    public BipedBone bone;
    public HitboxType hitboxType;
    public Vector3 center;

    /// <summary>Of a box.</summary>
    public Vector3 size;

    /// <summary>Along which a capsule lies.</summary>
    public CapsuleAxis direction;
    public float radius;
    public float height;
}
