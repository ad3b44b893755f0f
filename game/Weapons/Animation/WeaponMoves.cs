using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Player;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Creates the animation settings of weapons from the way each kind is held, and from the animations of the hands.</summary>
public static class WeaponMoves
{
    /// <summary>How far a player leans forward while standing or running, in degrees. It is more while crouching.</summary>
    private const float Lean = 3;
    private const float CrouchedLean = 14;

    /// <summary>The strength of the shaking from footsteps, tuned for the player's model.</summary>
    private const float Shake = 1.4f;

    /// <summary>The field of view for which the first-person poses were made.</summary>
    private const float PosedFov = 55;

    /// <summary>The animation in which the hand holds a single shell.</summary>
    private const string ShellMove = "InsertRound_";

    public static WeaponAnimationParameters Of(WeaponId id)
    {
        var hold = ResourceLoader.Load<Hold>(WeaponResources.GetBasePath(id) + AssetNames.Hold);
        var people = ResourceLoader.Load<AnimatorGraph>(PlayerAssets.BodyMoves);
        return new()
        {
            animatorController = ResourceLoader.Load<AnimatorGraph>(PlayerAssets.WeaponMoves),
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

    /// <summary>The forward direction relative to the chest, which is turned differently for each weapon.</summary>
    private static TransformTR Ahead(Hold hold, float lean)
    {
        var (yaw, pitch, roll) = (hold.Third.Chest.X, hold.Third.Chest.Y, hold.Third.Chest.Z);
        var chest = Maths.Euler(pitch + lean, 0, 0) * Maths.Euler(0, yaw, roll);
        return new() { rot = Maths.EulerAngles(Quaternion.Conjugate(chest)) };
    }

    /// <summary>Moves a camera with a narrower view back, so that it shows as much of the arms.</summary>
    private static TransformTR Behind(Hold hold, float fov)
    {
        var further = MathF.Tan(PosedFov / 2 * Maths.DegToRad) / MathF.Tan(fov / 2 * Maths.DegToRad) - 1;
        return new() { pos = new(0, 0, -hold.First.Weapon.Z * further) };
    }
}
