using Korvanth.Engine.Geometry;
using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>
/// Converts the handles of a pose to bones. Spine and hips use their rotations, arms and legs their end points. Handles are blended instead
/// of bones, so that hands stay on the weapon and feet on the ground during transitions.
/// </summary>
public sealed class Rig
{
    private static readonly Vector3 _neck = new(0, 1.40f, 0);

    // Relative to the position of the ankle on the ground.
    private static readonly Vector3 _ball = new(0, 0, 0.125f);
    private static readonly Vector3 _heel = new(0, 0, -0.065f);

    private static readonly Vector3 _elbowR = new(0.62f, -0.75f, -0.22f);
    private static readonly Vector3 _elbowL = new(-0.50f, -0.85f, -0.05f);

    // The wrists of a hand at the belt and of a hand in front of the chest.
    private static readonly Matrix4x4 _pouch = Place.Of(
        new(0, 0, 1),
        new(-0.95f, 0.3f, 0),
        new(-0.3f, -0.95f, 0),
        new(-0.17f, 1.06f, 0.11f)
    );
    private static readonly Matrix4x4 _freeL = Place.Of(
        new(0.9f, 0.1f, -0.42f),
        new(0, 1, 0.1f),
        new(0.42f, -0.05f, 0.9f),
        new(-0.13f, -0.20f, 0.26f)
    );
    private static readonly Matrix4x4 _freeR = Place.Of(
        new(0.9f, -0.1f, 0.42f),
        new(0, 1, 0.1f),
        new(-0.42f, -0.05f, 0.9f),
        new(0.17f, -0.20f, 0.26f)
    );

    private static readonly Matrix4x4[] _toHand = [Inverse(Joints.Wrist(true)), Inverse(Joints.Wrist(false))];
    private static readonly float[] _length =
    [
        .. Enumerable
            .Range(0, (int)Bone.BodyCount)
            .Select(i => i + 1 < (int)Bone.BodyCount ? Vector3.Distance(Joints.At((Bone)i), Joints.At((Bone)i + 1)) : 0),
    ];

    // The inverse bind pose of each limb.
    private static readonly Matrix4x4[] _bind =
    [
        .. Enumerable
            .Range(0, (int)Bone.BodyCount)
            .Select(i => Joints.IsLimb((Bone)i) ? Matrix4x4.Transpose(BindFrame((Bone)i)) : Matrix4x4.Identity),
    ];

    private static readonly float _arm = (_length[(int)Bone.ArmL] + _length[(int)Bone.ForeL]) * 0.995f;

    /// <summary>The transform of each bone relative to the bind pose, in model space.</summary>
    public readonly Matrix4x4[] Bones = new Matrix4x4[(int)Bone.BodyCount];

    /// <summary>The weapon, its parts and both wrists.</summary>
    public Matrix4x4 Weapon,
        Magazine,
        Bolt,
        HandL,
        HandR;

    /// <summary>The targets of hands and feet by <see cref="IkLimb"/>, in model space.</summary>
    internal readonly IkGoal[] Goals = new IkGoal[4];

    /// <summary>Computes the whole body with its weapon.</summary>
    public void Solve(ReadOnlySpan<float> p, Hold hold)
    {
        Trunk(p);
        var ride = p[Ride];
        var frame = Turn(ride * p[Chest], ride * p[Chest + 1], ride * p[Chest + 2], _neck.Point(Bones[(int)Bone.Chest]));
        Arms(p, hold, frame, Bones[(int)Bone.Hips]);
        Goals[(int)IkLimb.LeftHand].Pull(ref HandL);
        Goals[(int)IkLimb.RightHand].Pull(ref HandR);
        ComeNearer(p);
        Limb(Bone.ArmR, Carry(Bone.Chest, Bone.ArmR), HandR.Translation, Side(IkLimb.RightHand, _elbowR.Direction(frame)));
        Limb(Bone.ArmL, Carry(Bone.Chest, Bone.ArmL), HandL.Translation, Side(IkLimb.LeftHand, _elbowL.Direction(frame)));
        Bones[(int)Bone.HandL] = _toHand[0] * HandL;
        Bones[(int)Bone.HandR] = _toHand[1] * HandR;
        Leg(Bone.ThighL, p, FootL, -p[Knees], IkLimb.LeftFoot);
        Leg(Bone.ThighR, p, FootR, p[Knees + 1], IkLimb.RightFoot);
    }

    private void Trunk(ReadOnlySpan<float> p)
    {
        float chestYaw = p[Chest] + p[Twist],
            chestPitch = p[Chest + 1] + p[Twist + 1],
            chestRoll = p[Chest + 2] + p[Twist + 2],
            hipsYaw = p[Hips + 3],
            hipsPitch = p[Hips + 4];
        // The chest is rotated first and leans afterwards, so that it always leans forwards.
        var chest = Turn(chestYaw, 0, chestRoll) * Turn(0, chestPitch, 0);
        var spine = Turn((hipsYaw + chestYaw) * 0.5f, 0, chestRoll * 0.5f) * Turn(0, (hipsPitch + chestPitch) * 0.5f, 0);
        var head = Turn(p[Head] + p[Twist + 3], p[Head + 1] + p[Twist + 4], p[Head + 2] + p[Twist + 5]);
        // Leaning forwards moves the hips back, which keeps the balance.
        var at = Vector(p, Hips) + new Vector3(0, 0.962f - p[Stoop], p[Stoop + 1] - 0.0022f * (chestPitch - 6));
        Put(Bone.Hips, Turn(hipsYaw, hipsPitch, p[Hips + 5]), at);
        Put(Bone.Spine, spine, Carry(Bone.Hips, Bone.Spine));
        Put(Bone.Chest, chest, Carry(Bone.Spine, Bone.Chest));
        Put(Bone.Neck, Matrix4x4.Lerp(chest, head, 0.5f), Carry(Bone.Chest, Bone.Neck));
        Put(Bone.Head, head, Carry(Bone.Neck, Bone.Head));
    }

    /// <summary>Computes the weapon, its parts and both wrists.</summary>
    /// <param name="frame">The neck of the body, or the eye in first-person view.</param>
    /// <param name="hips">The position of the belt. Not used in first-person view.</param>
    public void Arms(ReadOnlySpan<float> p, Hold hold, in Matrix4x4 frame, in Matrix4x4 hips)
    {
        Weapon =
            Turn(
                p[Handle.Weapon + 3] + p[Bob + 3],
                p[Handle.Weapon + 4] + p[Bob + 4],
                p[Handle.Weapon + 5] + p[Bob + 5],
                Vector(p, Handle.Weapon) + Vector(p, Bob)
            ) * frame;
        Magazine = Turn(0, p[Handle.Magazine + 3], 0, Vector(p, Handle.Magazine)) * Weapon;
        Bolt = Turn(0, 0, p[Handle.Bolt + 1], new(0, 0, -p[Handle.Bolt])) * Weapon;
        HandL = LeftHandAt(p, hold, frame, hips);
        HandR = RightHandAt(p, hold, frame);
    }

    private Matrix4x4 LeftHandAt(ReadOnlySpan<float> p, Hold hold, in Matrix4x4 frame, in Matrix4x4 hips)
    {
        var mix = new WristMix();
        mix.Add(p[LeftOn], hold.LeftGrip * Weapon);
        mix.Add(p[LeftOn + 1], hold.OnMagazine * Magazine);
        mix.Add(p[LeftOn + 2], hold.OnBolt * Bolt);
        if (p[LeftOn + 3] > WristMix.Least)
            mix.Add(p[LeftOn + 3], hips == default ? Turn(0, 40, 0, new(-0.16f, -0.52f, 0.30f)) * frame : _pouch * hips);
        if (p[LeftOn + 4] > WristMix.Least)
        {
            var free = _freeL;
            free.Translation += Vector(p, Rest);
            mix.Add(p[LeftOn + 4], free * frame);
        }
        return mix.Moved(p, Left, frame);
    }

    private Matrix4x4 RightHandAt(ReadOnlySpan<float> p, Hold hold, in Matrix4x4 frame)
    {
        var mix = new WristMix();
        mix.Add(p[RightOn], hold.RightGrip * Weapon);
        mix.Add(p[RightOn + 1], hold.RightOnBolt * Bolt);
        mix.Add(p[RightOn + 2], _freeR * frame);
        return mix.Moved(p, Right, frame);
    }

    /// <summary>The weighted average of several positions of a hand.</summary>
    private struct WristMix
    {
        public const float Least = 0.001f;
        private Quaternion _turn;
        private Vector3 _at;

        public void Add(float share, in Matrix4x4 place)
        {
            if (share < Least)
                return;
            var turn = Quaternion.CreateFromRotationMatrix(place);
            _turn += turn * (Quaternion.Dot(turn, _turn) < 0 ? -share : share);
            _at += place.Translation * share;
        }

        public readonly Matrix4x4 Moved(ReadOnlySpan<float> p, int offset, in Matrix4x4 frame)
        {
            var wrist = Turn(p[offset + 3], p[offset + 4], p[offset + 5]) * Matrix4x4.CreateFromQuaternion(Quaternion.Normalize(_turn));
            wrist.Translation = _at + Vector(p, offset).Direction(frame);
            return wrist;
        }
    }

    /// <summary>If the right arm is too short, the whole weapon moves closer. The left hand releases it instead.</summary>
    private void ComeNearer(ReadOnlySpan<float> p)
    {
        var far = Beyond(Carry(Bone.Chest, Bone.ArmR), HandR.Translation);
        if (far != default)
        {
            Weapon.Translation -= far;
            Magazine.Translation -= far;
            Bolt.Translation -= far;
            HandR.Translation -= far;
            // A left hand that is not on the weapon does not move with it.
            HandL.Translation -= far * ((1 - p[LeftOn + 3] - p[LeftOn + 4]) * (1 - Goals[(int)IkLimb.LeftHand].Weight));
        }
        HandL.Translation -= Beyond(Carry(Bone.Chest, Bone.ArmL), HandL.Translation);
    }

    private static Vector3 Beyond(Vector3 shoulder, Vector3 hand)
    {
        var way = hand - shoulder;
        var length = way.Length();
        return length <= _arm ? default : way * (1 - _arm / length);
    }

    private void Leg(Bone thigh, ReadOnlySpan<float> p, int handle, float knee, IkLimb limb)
    {
        float yaw = p[handle + 3],
            toe = p[handle + 4];
        var flat = Turn(yaw, 0, 0);
        var foot = Turn(yaw, toe, 0);
        // The heel rises around the ball of the foot, the toes around the heel.
        var pivot = toe > 0 ? _ball : _heel;
        var joint = Joints.At(thigh + 2);
        var ankle = Vector(p, handle) + (pivot - _ball).Direction(flat) + (joint with { X = 0 } - pivot).Direction(foot);
        foot.Translation = ankle;
        Goals[(int)limb].Pull(ref foot);
        ankle = foot.Translation;
        var side = Side(limb, new Vector3(0, 0.1f, 1).Direction(Turn(yaw + knee, 0, 0)));
        Put(thigh + 2, foot, Limb(thigh, Carry(Bone.Hips, thigh), ankle, side));
    }

    private Vector3 Side(IkLimb limb, Vector3 usual)
    {
        ref var goal = ref Goals[(int)limb];
        return goal.Weight > 0 && goal.Hint is { } hint ? Vector3.Lerp(usual, hint - goal.Place.Translation, goal.Weight) : usual;
    }

    /// <summary>Points two bones at a target. Returns the position that the end has reached.</summary>
    private Vector3 Limb(Bone bone, Vector3 from, Vector3 target, Vector3 towards)
    {
        float first = _length[(int)bone],
            second = _length[(int)bone + 1];
        var way = target - from;
        var length = Math.Clamp(way.Length(), 0.05f, (first + second) * 0.998f);
        way = way.Unit();
        float along = (first * first - second * second + length * length) / (2 * length),
            aside = MathF.Sqrt(MathF.Max(0, first * first - along * along));
        var side = (towards - way * Vector3.Dot(towards, way)).Unit();
        var middle = from + way * along + side * aside;
        var end = from + way * length;
        Put(bone, _bind[(int)bone] * Frame(middle - from, side), from);
        Put(bone + 1, _bind[(int)bone + 1] * Frame(end - middle, side), middle);
        return end;
    }

    private void Put(Bone bone, in Matrix4x4 turn, Vector3 at)
    {
        var placed = turn;
        placed.Translation = at - Vector3.TransformNormal(Joints.At(bone), turn);
        Bones[(int)bone] = placed;
    }

    /// <summary>The position of a joint, given by its parent.</summary>
    private Vector3 Carry(Bone parent, Bone child) => Joints.At(child).Point(Bones[(int)parent]);

    private static Matrix4x4 BindFrame(Bone bone) =>
        Frame(Joints.At(bone + 1) - Joints.At(bone), bone < Bone.ThighL ? -Vector3.UnitZ : Vector3.UnitZ);

    private static Matrix4x4 Frame(Vector3 along, Vector3 side)
    {
        var x = along.Unit();
        var y = (side - x * Vector3.Dot(side, x)).Unit();
        return Place.Of(x, y, Vector3.Cross(x, y), default);
    }

    internal static Matrix4x4 Turn(float yaw, float pitch, float roll, Vector3 at = default)
    {
        const float deg = Maths.DegToRad;
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.CreateFromYawPitchRoll(yaw * deg, pitch * deg, roll * deg));
        turn.Translation = at;
        return turn;
    }

    internal static Matrix4x4 Inverse(in Matrix4x4 m)
    {
        Matrix4x4.Invert(m, out var inverse);
        return inverse;
    }

    private static Vector3 Vector(ReadOnlySpan<float> p, int i) => new(p[i], p[i + 1], p[i + 2]);
}
