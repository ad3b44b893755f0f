/*
 * Moves an animated guard with a weapon through a scene by direct orders, without a player or a
 * match. The caller sets Stand, Yaw, Look and the velocity, and may call Jump and Once with a
 * running time; Step then carries it out for one frame. Step moves the body, lets the app play the
 * animation, and only then bends spine and head towards the aim, because the bend starts from the
 * animated pose. Leave destroys the figure.
 */
using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Common;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Tools;

/// <summary>Somebody with a weapon who does as he is told, without a match around him.</summary>
internal sealed class Mannequin
{
    private readonly Animator _animator;
    private readonly TransformTR _standing;
    private readonly TransformTR _crouching;
    /// <summary>
    /// Carried from one frame to the next: each Turn gets the last roll and returns the new one.
    /// </summary>
    private float _roll;
    private Vector2 _velocity;
    /// <summary>
    /// Never set back, so Once works a single time for each mannequin, even if it is called with
    /// another trigger.
    /// </summary>
    private bool _isDone;

    /// <summary>
    /// From -1, crouching, to 1, standing. Aim maps it to a weight of 0 to 1, so 0 holds the weapon
    /// halfway between both placements.
    /// </summary>
    public float Stand = 1;
    public float Yaw;

    /// <summary>Degrees: down and to the right.</summary>
    public Vector2 Look;

    public Mannequin(string weapon)
    {
        var placement = WeaponPlacements.Of(Assets.Load<Hold>($"Weapons/{weapon}/{weapon}_Hold")!);
        (_standing, _crouching) = (placement.weaponDirectorOnStand, placement.weaponDirectorOnCrouch);
        _animator = Cast.Person("Guard/Harbour", weapon, default);
        _animator.SetInt("StateNo", 3);
    }

    /// <summary>
    /// Height is left out, so the place stays on the ground during a jump.
    /// </summary>
    public Vector3 Place => _animator.Transform.Position with { Y = 0 };

    private Transform Bone(string name) => _animator.GetComponentsInChildren<Transform>().First(b => b.Name == name);

    /// <param name="velocity">to the right and ahead</param>
    public void Go(Vector2 velocity) => _velocity = velocity;

    /// <summary>
    /// Time is counted in seconds from the take-off, and the height follows from it alone, over a
    /// ground at 0. 6.2t - 8t² reaches about 1.2 at 0.3875 and is back at 0 at 0.775, which is why
    /// the state changes there.
    /// </summary>
    public void Jump(float time)
    {
        _animator.SetInt("StateNo", time is > 0 and < 0.775f ? 1 : 2);
        var height = time is > 0 and < 0.775f ? 6.2f * time - 8 * time * time : 0;
        _animator.Transform.Position = _animator.Transform.Position with { Y = height };
        // The landing takes 0.36 seconds: at time 0.847 the curve is read at 0.2, its lowest
        // point, -1.4.
        _animator.SetFloat("JumpCoeff", time > 0.775f ? LandCurve.Evaluate((time - 0.775f) / 0.36f) : 0);
    }

    private static readonly Curve LandCurve = Curve.Lines((0, 0), (0.2, -1.4), (0.5, -0.5), (1, 0));

    /// <summary>Something that he does with his weapon, begun at time 0.</summary>
    public void Once(string what, float time)
    {
        // A negative time means not yet, so the caller can call this in each frame with a running
        // time.
        if (time < 0 || _isDone)
            return;
        _isDone = true;
        _animator.SetTrigger(what);
    }

    public void Step(float seconds)
    {
        var place = _animator.Transform;
        place.EulerAngles = new(0, Yaw, 0);
        // The velocity is relative to the body, so Yaw has to be applied first. It leaves the
        // height alone and thus keeps what Jump has set.
        place.Position += place.TransformDirection(new Vector3(_velocity.X, 0, _velocity.Y)) * seconds;
        _animator.SetFloat("StandType", Stand);
        App.Current.Step(seconds);
        Aim();
    }

    /// <summary>As a player's character does it after each frame.</summary>
    private void Aim()
    {
        Transform lower = Bone("BipBase Spine1"),
            upper = Bone("BipBase Spine2"),
            head = Bone("BipBase Head");
        // The weapon's direction is built from the animated upper spine and the placement for the
        // current stance, not read from the weapon object.
        var weapon = upper.Rotation * Maths.Euler(MathUtils.LerpTR(_crouching, _standing, (Stand + 1) / 2).rot);
        var angles = SpineBend.Angles(new(Look.X, Yaw + Look.Y, 0), Maths.EulerAngles(weapon), new(0, Yaw, 0), 58, 75);
        var bend = new SpineBend(lower.Rotation, upper.Rotation, weapon, Vector3.UnitY);
        _roll = bend.Turn(angles, _roll);
        (lower.Rotation, upper.Rotation) = (bend.Lower, bend.Upper);
        // The head comes last because it follows bend.Weapon, which is known only after Turn.
        head.Rotation = SpineBend.Face(head.Rotation, head.Rotation, bend.Weapon, HeadOffset, Vector3.UnitY);
    }

    private static readonly Vector3 HeadOffset = new(0, 0, 0);

    public void Leave() => EngineObject.DestroyNow(_animator.SceneObject);
}
