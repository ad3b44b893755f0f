/*
 * Holds references to the bones of a player's model, name strings for bones, and tests that sort
 * bones into body regions. GetBone turns a BipedBone value into a field, while the Is methods
 * judge the enum value alone and need no instance. The class does not search the model itself: the
 * fields are null until something assigns them, so GetBone can return null even for a value it has
 * a case for.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Finds the bones of a player's model for aiming, hits and weapons.</summary>
public sealed class BipedMap : Component
{
    /// <summary>
    /// These constants are compiled into the code that uses them, so after changing one, rebuild
    /// every assembly that refers to it.
    /// </summary>
    public const string HeadNaming = "BipBase Head";
    public const string NeckNaming = "BipBase Neck1";
    public const string Spine1Naming = "BipBase Spine1";
    public const string Spine2Naming = "BipBase Spine2";
    public const string Left1ShoulderNaming = "BipBase L Clavicle";
    public const string LeftUpperarmNaming = "BipBase L UpperArm";
    public const string LeftForearmNaming = "BipBase L Forearm";
    public const string LeftHandNaming = "BipBase L Hand";
    public const string RightShoulderNaming = "BipBase R Clavicle";
    public const string RightUpperarmNaming = "BipBase R UpperArm";
    public const string RightForearmNaming = "BipBase R Forearm";
    public const string RightHandNaming = "BipBase R Hand";
    public const string HipNaming = "BipBase Pelvis";
    public const string LeftThighNaming = "BipBase L Thigh";
    public const string LeftCalfNaming = "BipBase L Calf";
    public const string LeftFootNaming = "BipBase L Foot";
    public const string RightThighNaming = "BipBase R Thigh";
    public const string RightCalfNaming = "BipBase R Calf";
    public const string RightFootNaming = "BipBase R Foot";
    public const string RFinger0Naming = "BipBase R Finger0";
    public const string RFinger1Naming = "BipBase R Finger1";
    public const string RFinger2Naming = "BipBase R Finger2";
    public const string RFinger3Naming = "BipBase R Finger3";
    public const string RFinger4Naming = "BipBase R Finger4";

    /// <summary>
    /// Check each bone for null before use, since nothing in this class guarantees that a model
    /// supplies it.
    /// </summary>
    public Transform? Head;
    public Transform? Neck;
    public Transform? Spine1;
    public Transform? Spine2;
    public Transform? LeftShoulder;
    public Transform? LeftUpperarm;
    public Transform? LeftForearm;
    public Transform? LeftHand;
    public Transform? RightShoulder;
    public Transform? RightUpperarm;
    public Transform? RightForearm;
    public Transform? RightHand;
    public Transform? Hip;
    public Transform? LeftThigh;
    public Transform? LeftCalf;
    public Transform? LeftFoot;
    public Transform? RightThigh;
    public Transform? RightCalf;
    public Transform? RightFoot;
    /// <summary>
    /// The thumbs can be reached through GetBone but have no name constant here.
    /// </summary>
    public Transform? RightThumb0;
    public Transform? LeftThumb0;
    /// <summary>
    /// GetBone has no case for these five finger bones, so callers read the fields directly.
    /// </summary>
    public Transform? RFinger0;
    public Transform? RFinger1;
    public Transform? RFinger2;
    public Transform? RFinger3;
    public Transform? RFinger4;

    /// <summary>Returns a bone. The right forearm and upper arm are swapped, because the stored hitboxes rely on it.</summary>
    public Transform? GetBone(BipedBone bone) =>
        bone switch
        {
            BipedBone.Head => Head,
            BipedBone.Neck => Neck,
            BipedBone.Spine1 => Spine1,
            BipedBone.Spine2 => Spine2,
            BipedBone.LeftUpperarm => LeftUpperarm,
            BipedBone.LeftForearm => LeftForearm,
            BipedBone.LeftHand => LeftHand,
            BipedBone.LeftShoulder => LeftShoulder,
            BipedBone.RightShoulder => RightShoulder,
            BipedBone.RightUpperarm => RightForearm,
            BipedBone.RightForearm => RightUpperarm,
            BipedBone.RightHand => RightHand,
            BipedBone.Hip => Hip,
            BipedBone.LeftThigh => LeftThigh,
            BipedBone.LeftCalf => LeftCalf,
            BipedBone.LeftFoot => LeftFoot,
            BipedBone.RightThigh => RightThigh,
            BipedBone.RightCalf => RightCalf,
            BipedBone.RightFoot => RightFoot,
            BipedBone.RightThumb0 => RightThumb0,
            BipedBone.LeftThumb0 => LeftThumb0,
            _ => null,
        };

    /// <summary>
    /// The neck counts as head, so both bones give the same answer here.
    /// </summary>
    public static bool IsHeadBone(BipedBone bone) => bone is BipedBone.Head or BipedBone.Neck;

    /// <summary>
    /// The range compares the enum's numeric values. A BipedBone member inserted between
    /// LeftUpperarm and RightHand would therefore count as chest or arms, and reordering the enum
    /// changes the result. Spine2 is tested separately, so its position does not matter.
    /// </summary>
    public static bool IsChestOrArmsBone(BipedBone bone) =>
        bone == BipedBone.Spine2 || bone is >= BipedBone.LeftUpperarm and <= BipedBone.RightHand;

    /// <summary>
    /// Spine1 belongs to the stomach while Spine2 belongs to the chest, although IsSpineBone
    /// accepts both.
    /// </summary>
    public static bool IsStomachBone(BipedBone bone) => bone is BipedBone.Spine1 or BipedBone.Hip;

    /// <summary>
    /// This also depends on the enum's order: everything numbered from LeftThigh to RightFoot
    /// counts as a leg.
    /// </summary>
    public static bool IsLegBone(BipedBone bone) => bone is >= BipedBone.LeftThigh and <= BipedBone.RightFoot;

    /// <summary>
    /// Overlaps with the stomach and chest tests, so it is no further region beside them.
    /// </summary>
    public static bool IsSpineBone(BipedBone bone) => bone is BipedBone.Spine1 or BipedBone.Spine2;
}
