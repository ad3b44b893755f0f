namespace Korvanth.Vashmere.Player;

/// <summary>The named bones of a body. Their numbers are sent in messages.</summary>
public enum BipedBone
{
    Head,
    Neck,
    Spine1,
    Spine2,
    LeftUpperarm,
    LeftForearm,
    LeftHand,
    LeftShoulder,
    RightShoulder,
    RightUpperarm,
    RightForearm,
    RightHand,
    Hip,
    LeftThigh,
    LeftCalf,
    LeftFoot,
    RightThigh,
    RightCalf,
    RightFoot,
    RightThumb0,
    LeftThumb0,
}
