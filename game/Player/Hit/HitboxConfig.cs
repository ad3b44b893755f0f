namespace Korvanth.Vashmere.Player;

public enum HitboxType
{
    Box,
    Capsule,
    Mesh,
}

/// <summary>The hitbox of a part of the body, relative to its bone.</summary>
public sealed class HitboxConfig
{
    public BipedBone bone;
    public HitboxType hitboxType;
    public Vector3 center;

    /// <summary>The size, if it is a box.</summary>
    public Vector3 size;

    /// <summary>The direction, if it is a capsule.</summary>
    public CapsuleAxis direction;
    public float radius;
    public float height;
}
