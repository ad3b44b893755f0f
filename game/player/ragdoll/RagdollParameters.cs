namespace Korvanth.Vashmere.Player;

/// <summary>How a shot throws a body.</summary>
public sealed class RagdollParameters : DataAsset
{
    /// <summary>Which limbs take a part of a push that one of them gets.</summary>
    public List<BoneAffectGroup> boneAffectGroup = [];

    /// <summary>
    /// The share of their speed that a killed player keeps, over the angle between shot and movement: 0 for the same direction, 1 for the
    /// opposite one.
    /// </summary>
    public Curve inertialVelocityDistribution = Curve.One;

    // What follows is written in the asset, and nobody reads it.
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

    /// <summary>What the struck bone itself takes, against the others' shares.</summary>
    public float targetBoneImpulseMult;
    public List<BoneImpulseEffectParameter> affectedBones = [];
}

public sealed class BoneImpulseEffectParameter
{
    public BipedBone bone;
    public float impulseMult;
    public float impulseMultY;
}
