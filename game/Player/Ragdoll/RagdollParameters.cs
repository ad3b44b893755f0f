namespace Korvanth.Vashmere.Player;

/// <summary>How a shot moves the body of a killed player.</summary>
public sealed class RagdollParameters : DataAsset
{
    /// <summary>The groups of bones that share an impulse on one of them.</summary>
    public List<BoneAffectGroup> boneAffectGroup = [];

    /// <summary>
    /// The fraction of their speed that a killed player keeps, by the angle between shot and movement: 0 for the same direction, 1 for the
    /// opposite one.
    /// </summary>
    public Curve inertialVelocityDistribution = Curve.One;

    // The following fields are in the asset but have no effect.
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

    /// <summary>The factor for the impulse on the bone that was hit.</summary>
    public float targetBoneImpulseMult;
    public List<BoneImpulseEffectParameter> affectedBones = [];
}

public sealed class BoneImpulseEffectParameter
{
    public BipedBone bone;
    public float impulseMult;
    public float impulseMultY;
}
