namespace Korvanth.Vashmere.Player;

/// <summary>The bones of a body that the game knows by name. The numbers travel in messages.</summary>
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
