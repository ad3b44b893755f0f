using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Creates the animation settings of weapons from the way each kind is held, and from the animations of the hands.</summary>
public static class WeaponMoves
{
    /// <summary>Degrees by which a body leans forwards while standing or running, and while crouching.</summary>
    private const float Lean = 3;
    private const float CrouchedLean = 14;

    /// <summary>The player's general factor for shaking by steps.</summary>
    private const float Shake = 1.4f;

    /// <summary>The field of view of the first-person poses.</summary>
    private const float PosedFov = 55;

    /// <summary>The animation with a single shell in hand.</summary>
    private const string ShellMove = "InsertRound_";

    public static WeaponAnimationParameters Of(WeaponId id)
    {
        var hold = ResourceLoader.Load<Hold>(WeaponResources.GetBasePath(id) + "_Hold");
        var people = ResourceLoader.Load<AnimatorGraph>("Motion/Body");
        return new()
        {
            animatorController = ResourceLoader.Load<AnimatorGraph>("Motion/Weapon"),
            animationClipList = [.. people.StatesOf("Weapon").Where(s => s.Name.EndsWith($"_{id}")).Select(s => MoveDuring(s, hold))],
            ArmsShakeMult = Shake,
            weaponDirectorOnStand = Ahead(hold, Lean),
            weaponDirectorOnCrouch = Ahead(hold, Lean + CrouchedLean),
            fpsCamOffset = Behind(hold, PlayerFPSCamera.StandardFov),
            FpsCamOffsetClassic = Behind(hold, PlayerFPSCamera.ClassicFov),
        };
    }

    private static WeaponAnimationClip MoveDuring(State state, Hold hold)
    {
        var clip = state.Clip!;
        var move = new WeaponAnimationClip
        {
            sourceAnimationStateNameList = [state.Name],
            targetAnimationStateName = "Held",
            clipDuration = clip.Length,
            clipSpeed = hold.SpeedOf(clip),
        };
        foreach (var (at, type) in clip.Moments)
            move.eventList.Add(new() { normalizedTime = at / clip.Length, eventType = Enum.Parse<WeaponEventType>(type) });
        move.segmentsList.Add(
            new()
            {
                endEventNT = float.MaxValue,
                weaponPart = WeaponPart.Cartridge1,
                actionType = state.Name.StartsWith(ShellMove)
                    ? WeaponAnimationSegment.SegmentAction.Enable
                    : WeaponAnimationSegment.SegmentAction.Disable,
            }
        );
        move.UpdateHashes();
        return move;
    }

    /// <summary>Points straight ahead, relative to a chest that is turned for this weapon.</summary>
    private static TransformTR Ahead(Hold hold, float lean)
    {
        var (yaw, pitch, roll) = (hold.Third.Chest.X, hold.Third.Chest.Y, hold.Third.Chest.Z);
        var chest = Maths.Euler(pitch + lean, 0, 0) * Maths.Euler(0, yaw, roll);
        return new() { rot = Maths.EulerAngles(Quaternion.Conjugate(chest)) };
    }

    /// <summary>A camera with a narrower view moves back until it shows as much of the arms.</summary>
    private static TransformTR Behind(Hold hold, float fov)
    {
        var further = MathF.Tan(PosedFov / 2 * Maths.DegToRad) / MathF.Tan(fov / 2 * Maths.DegToRad) - 1;
        return new() { pos = new(0, 0, -hold.First.Weapon.Z * further) };
    }
}
