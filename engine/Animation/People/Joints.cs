using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Animation;

/// <summary>
/// The positions of all joints in the bind pose: standing at the origin, facing +z, with lowered arms. Models are built for this pose.
/// </summary>
public static class Joints
{
    /// <summary>The direction of the right arm.</summary>
    public static readonly Vector3 Down = new Vector3(0.66f, -0.75f, 0).Unit();

    private static readonly Vector3 _palm = new Vector3(0.75f, 0.66f, 0).Unit();
    private static readonly Vector3[] _at = Make();
    private static readonly Quaternion[] _turns = [.. Enumerable.Range(0, (int)Bone.BodyCount).Select(i => TurnOf((Bone)i))];

    public static Vector3 At(Bone bone) => _at[(int)bone];

    /// <summary>The mirrored vector for the left side.</summary>
    public static Vector3 Side(Vector3 right, bool left) => left ? right with { X = -right.X } : right;

    /// <summary>The axes of the wrist: the knuckles are at +z, the thumb at +y, and the palm faces the body.</summary>
    public static Matrix4x4 Wrist(bool left) =>
        left
            ? Place.Of(Side(_palm, true) * -1, Vector3.UnitZ, Side(Down, true), At(Bone.HandL))
            : Place.Of(_palm, Vector3.UnitZ, Down, At(Bone.HandR));

    /// <summary>
    /// The rotation of a bone in the bind pose. Arms and legs point along their -y axis and bend around x, so that capsules fit. Hands have
    /// the axes of the wrist, other bones those of the body.
    /// </summary>
    public static Quaternion Turn(Bone bone) => _turns[(int)bone];

    /// <summary>The transform of a bone in the bind pose.</summary>
    public static Matrix4x4 Bind(Bone bone)
    {
        var bind = Matrix4x4.CreateFromQuaternion(Turn(bone));
        bind.Translation = At(bone);
        return bind;
    }

    private static Quaternion TurnOf(Bone bone)
    {
        if (bone is Bone.HandL or Bone.HandR)
            return Quaternion.CreateFromRotationMatrix(Wrist(bone == Bone.HandL));
        if (!IsLimb(bone))
            return Quaternion.Identity;
        var up = (At(bone) - At(bone + 1)).Unit();
        var right = Vector3.Cross(up, Vector3.UnitZ).Unit();
        return Quaternion.CreateFromRotationMatrix(Place.Of(right, up, Vector3.Cross(right, up), default));
    }

    /// <summary>Arms and legs, without hands and feet.</summary>
    internal static bool IsLimb(Bone bone) => bone is >= Bone.ArmL and <= Bone.FootR && (bone - Bone.ArmL) % 3 < 2;

    private static Vector3[] Make()
    {
        var at = new Vector3[(int)Bone.BodyCount];
        at[(int)Bone.Hips] = new(0, 0.97f, 0);
        at[(int)Bone.Spine] = new(0, 1.09f, 0);
        at[(int)Bone.Chest] = new(0, 1.24f, 0);
        at[(int)Bone.Neck] = new(0, 1.49f, 0);
        at[(int)Bone.Head] = new(0, 1.565f, 0.012f);
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            int arm = (int)(left ? Bone.ArmL : Bone.ArmR),
                thigh = (int)(left ? Bone.ThighL : Bone.ThighR);
            var shoulder = new Vector3(0.188f, 1.425f, -0.005f);
            at[arm] = Side(shoulder, left);
            at[arm + 1] = Side(shoulder + Down * 0.280f, left);
            at[arm + 2] = Side(shoulder + Down * 0.525f, left);
            at[thigh] = Side(new(0.098f, 0.92f, 0), left);
            at[thigh + 1] = Side(new(0.116f, 0.505f, 0.012f), left);
            at[thigh + 2] = Side(new(0.128f, 0.105f, -0.018f), left);
        }
        return at;
    }
}
