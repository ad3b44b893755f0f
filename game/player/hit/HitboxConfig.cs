namespace Korvanth.Vashmere.Player;

public enum HitboxType
{
    Box,
    Capsule,
    Mesh,
}

/// <summary>The shape of one hit box, relative to its bone.</summary>
public sealed class HitboxConfig
{
    public BipedBone bone;
    public HitboxType hitboxType;
    public Vector3 center;

    /// <summary>The size of a box.</summary>
    public Vector3 size;

    /// <summary>The axis of a capsule.</summary>
    public CapsuleAxis direction;
    public float radius;
    public float height;
}
