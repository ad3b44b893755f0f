namespace Korvanth.Engine.Animation;

/// <summary>The bones of people. Meshes name them by these numbers.</summary>
public enum Bone : byte
{
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    ArmL,
    ForeL,
    HandL,
    ArmR,
    ForeR,
    HandR,
    ThighL,
    ShinL,
    FootL,
    ThighR,
    ShinR,
    FootR,

    /// <summary>How many the body has; arms seen by their owner have fingers besides.</summary>
    BodyCount,
    ThumbL = BodyCount,
    FirstFingerL,
    FirstFingerTipL,
    FingersL,
    FingerTipsL,
    ThumbR,
    FirstFingerR,
    FirstFingerTipR,
    FingersR,
    FingerTipsR,
    Count,
}
