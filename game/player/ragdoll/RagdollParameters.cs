namespace Korvanth.Vashmere.Player;

/// <summary>How shots move a ragdoll.</summary>
public sealed class RagdollParameters : DataAsset
{
    /// <summary>Groups of bones that share an impulse.</summary>
    public List<BoneAffectGroup> boneAffectGroup = [];

    /// <summary>
    /// The share of their speed that a killed player keeps, over the angle between shot and movement. 0 is the same direction, 1 the
    /// opposite one.
    /// </summary>
    public Curve inertialVelocityDistribution = Curve.One;

    // Exists in the asset, but is not used.
    public Curve? weaponInertialVelocityDistribution;
    public Curve? weaponAdditiveAngSpeedDistributionAngular;
    public Curve? weaponAdditiveAngSpeedDistributionIntertial;
    public float weaponAdditiveAngSpeed;
    public float referenceInertialVelocity;
}

public sealed class BoneAffectGroup
{
    public bool isVisible = true;
    public BipedBone targetBone;

    /// <summary>The share of the bone that was hit, relative to the others.</summary>
    public float targetBoneImpulseMult;
    public List<BoneImpulseEffectParameter> affectedBones = [];
}

public sealed class BoneImpulseEffectParameter
{
    public BipedBone bone;
    public float impulseMult;
    public float impulseMultY;
}
