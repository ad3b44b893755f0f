namespace Korvanth.Engine.Animation;

/// <summary>The bones of people. Meshes use these numbers.</summary>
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

    /// <summary>The number of bones of the body. First-person arms also have fingers.</summary>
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
