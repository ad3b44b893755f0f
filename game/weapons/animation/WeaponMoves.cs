using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Where a weapon is held, and what it does while hands work with it. All of it follows from the way its kind is held and from what people
/// can do with it, so nobody has to write it down again.
/// </summary>
public static class WeaponMoves
{
    /// <summary>Degrees that a body leans ahead while it stands or runs, and more while it crouches.</summary>
    private const float Lean = 3;
    private const float CrouchedLean = 14;

    /// <summary>Of the shaking by steps, as the player is tuned.</summary>
    private const float Shake = 1.4f;

    /// <summary>The field of view for which the first-person poses are made.</summary>
    private const float PosedFov = 55;

    /// <summary>The move in which a single shell is in the hand.</summary>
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

    /// <summary>Straight ahead, seen from a chest that is turned for this weapon.</summary>
    private static TransformTR Ahead(Hold hold, float lean)
    {
        var (yaw, pitch, roll) = (hold.Third.Chest.X, hold.Third.Chest.Y, hold.Third.Chest.Z);
        var chest = Maths.Euler(pitch + lean, 0, 0) * Maths.Euler(0, yaw, roll);
        return new() { rot = Maths.EulerAngles(Quaternion.Conjugate(chest)) };
    }

    /// <summary>A camera with a narrower view steps back until it sees as much of the arms.</summary>
    private static TransformTR Behind(Hold hold, float fov)
    {
        var further = MathF.Tan(PosedFov / 2 * Maths.DegToRad) / MathF.Tan(fov / 2 * Maths.DegToRad) - 1;
        return new() { pos = new(0, 0, -hold.First.Weapon.Z * further) };
    }
}
