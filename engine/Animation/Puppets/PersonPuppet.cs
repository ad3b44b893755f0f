/*
 * Turns the handles of a pose into local transforms of a person's bones. Observe measures the
 * velocity and must run before Write, which needs it and the stored place for the lean and the
 * feet of a whole body. Write copies the pose to _row and lets _rig solve it in model space;
 * PlaceBody or PlaceArms then fill _places and _turns, from which Hang derives each bone relative
 * to its parent. WeaponPuppet reads _rig and _row afterwards to place the weapon.
 */
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Animation;

/// <summary>Animates the bones of a person: the whole body or the first-person arms.</summary>
internal sealed class PersonPuppet(Animator animator) : Puppet(animator)
{
    /// <summary>A greater distance within one frame is a teleport.</summary>
    private const float Leap = 2;

    private readonly Rig _rig = new();
    private readonly Feet _feet = new();
    private readonly Transform?[] _bones = new Transform?[(int)Bone.Count];
    private readonly int[] _parents = new int[(int)Bone.Count];
    private readonly Quaternion[] _turns = new Quaternion[(int)Bone.Count];
    private readonly Vector3[] _places = new Vector3[(int)Bone.Count];
    private readonly float[] _row = new float[Handle.Count];
    private UpperBodyLean _lean;
    private Vector3? _lastPlace;
    private Vector2 _velocity;

    private bool OnlyArms => Animator.Skeleton is { OnlyArms: true };

    /// <summary>The last pose of the weapon with its parts, and of the hands.</summary>
    public Rig Rig => _rig;

    public Transform? RightHand => _bones[(int)Bone.HandR];

    /// <summary>The handles of the last pose.</summary>
    public ReadOnlySpan<float> Row => _row;

    public void SetGoal(IkLimb limb, Vector3 position, Quaternion rotation, float weight, Vector3? hint)
    {
        // Goals are in model space; the conjugate of a unit quaternion is its inverse and removes
        // the model's own rotation.
        var place = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Animator.Transform.Rotation) * rotation);
        place.Translation = Animator.Transform.InverseTransformPoint(position);
        _rig.Goals[(int)limb] = new(place, Math.Clamp(weight, 0, 1), hint is { } h ? Animator.Transform.InverseTransformPoint(h) : null);
    }

    public override void Rest()
    {
        _lastPlace = null;
        _feet.Release();
    }

    /// <summary>Measures the real velocity of the model, so that the feet match the ground.</summary>
    public override void Observe(Situation situation, float seconds)
    {
        situation.InFirstPerson = OnlyArms;
        var place = Animator.Transform.Position;
        if (_lastPlace is not { } last || Vector3.Distance(last, place) > Leap)
        {
            _velocity = default;
            _feet.Release();
        }
        else if (seconds > 0)
        {
            var moved = Animator.Transform.InverseTransformDirection(place - last) / seconds;
            // Smooths the velocity independently of the frame rate: a step of 0.04 seconds closes
            // 1 - 1/e, about 63 %, of the difference.
            _velocity += (new Vector2(moved.X, moved.Z) - _velocity) * (1 - MathF.Exp(-seconds * 25));
        }
        // With zero seconds the old place stays, so the distance counts in the next step that
        // takes time.
        if (seconds > 0 || _lastPlace == null)
            _lastPlace = place;
        situation.Velocity = _velocity;
    }

    protected override void Bind(AnimatorGraph graph)
    {
        Array.Clear(_bones);
        foreach (var named in Animator.Skeleton?.Names ?? [])
            _bones[(int)named.Bone] = Find(Animator.Transform, named.As);
        for (int i = 0; i < _bones.Length; i++)
        {
            var above = _bones[i]?.Parent;
            // Climbs past objects that are not bones; a bone without another bone above it gets
            // -1.
            while (above is not null && above != Animator.Transform && Array.IndexOf(_bones, above) < 0)
                above = above.Parent;
            _parents[i] = above is null ? -1 : Array.IndexOf(_bones, above);
        }
    }

    protected override void Write(GraphPlayer player, float seconds)
    {
        player.Show().Row.CopyTo(_row, 0);
        if (player.HoldNow is not { } hold)
            return;
        Animator.CallIk();
        if (OnlyArms)
        {
            // In first-person view other code shakes the view by steps.
            _row.AsSpan(Handle.Bob, 6).Clear();
            // The identity frame puts the eye at the origin, and the default hips make the rig use
            // a fixed place for a hand at the belt.
            _rig.Arms(_row, hold, Matrix4x4.Identity, default);
            PlaceArms(hold);
        }
        else
        {
            _lean.Add(_row, _velocity, seconds);
            if (player.IsOnGround)
                _feet.Stand(
                    _row,
                    new(_lastPlace!.Value.X, _lastPlace.Value.Z),
                    Animator.Transform.EulerAngles.Y,
                    _velocity.Length(),
                    seconds
                );
            else
                _feet.Release();
            _rig.Solve(_row, hold);
            PlaceBody();
        }
        // Goals last for one solved pose and must be set again for the next.
        Array.Clear(_rig.Goals);
    }

    private void PlaceBody()
    {
        for (int i = 0; i < (int)Bone.BodyCount; i++)
        {
            ref var bone = ref _rig.Bones[i];
            // The rig gives bones relative to the bind pose, so the joint and its bind rotation go
            // through that transform to get the pose in model space.
            Put(i, Joints.At((Bone)i).Point(bone), Quaternion.CreateFromRotationMatrix(bone) * Joints.Turn((Bone)i));
        }
        Hang(0, (int)Bone.BodyCount);
    }

    private void PlaceArms(Hold hold)
    {
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            int arm = (int)(left ? Bone.ArmL : Bone.ArmR),
                fingers = (int)(left ? Bone.ThumbL : Bone.ThumbR);
            var hand = left ? _rig.HandL : _rig.HandR;
            var forearm = OwnArms.Forearm(hand, left);
            Put(arm, OwnArms.Elbow(left), Quaternion.Identity);
            Put(arm + 1, forearm.Translation, Quaternion.CreateFromRotationMatrix(forearm));
            Put(arm + 2, hand.Translation, Quaternion.CreateFromRotationMatrix(hand));
            var closed = _row.AsSpan(left ? Handle.LeftHand : Handle.RightHand, 3);
            // The thumb adapts only as far as the hand is on the grip: LeftThumb 0.6 at a share of
            // 0.5 gives the factor 0.8. The span changes _row itself, which the next pose
            // overwrites.
            if (left)
                closed[2] *= Maths.Lerp(1, hold.LeftThumb, _row[Handle.LeftOn]);
            for (int i = 0; i < OwnArms.FingerBones; i++)
            {
                var (at, turn) = OwnArms.Finger(i, left, closed);
                _bones[fingers + i]?.SetLocal(at, turn);
            }
        }
        Hang((int)Bone.ArmL, (int)Bone.HandR + 1);
    }

    private void Put(int bone, Vector3 place, Quaternion turn) => (_places[bone], _turns[bone]) = (place, turn);

    /// <summary>Writes the local transform of each bone.</summary>
    private void Hang(int from, int to)
    {
        for (int i = from; i < to; i++)
        {
            if (_bones[i] is not { IsGone: false } bone)
                continue;
            var parent = _parents[i];
            // A parent before the range, or -1, has no pose from this pass, so the model-space
            // pose is used as the local one.
            if (parent < from)
            {
                bone.SetLocal(_places[i], _turns[i]);
                continue;
            }
            var back = Quaternion.Conjugate(_turns[parent]);
            // With an unturned parent at height 1.0, a bone at 1.5 gets the local height 0.5. The
            // parent's pose comes from the arrays and not from its object, so the order of the
            // bones does not matter.
            bone.SetLocal(Vector3.Transform(_places[i] - _places[parent], back), back * _turns[i]);
        }
    }
}
