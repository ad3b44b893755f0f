namespace Korvanth.Vashmere.Player;

/// <summary>The bones of a player's body. Messages contain the numbers, so don't change them.</summary>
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
