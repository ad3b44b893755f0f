using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Throws grenades where they make sense: an explosive one behind a corner, a flash before an attack, smoke where the plan wants it.
/// </summary>
internal sealed class PracticeThrow(PracticeBody body, PracticeMemory memory, PracticeSkill skill)
{
    private const float Gravity = 9.81f;

    /// <summary>The throwing force that corresponds to one metre per second.</summary>
    private const float ForcePerSpeed = 50;

    /// <summary>The range of distances for a throw, in metres. A nearer explosion would hurt the thrower.</summary>
    private const float Nearest = 8;
    private const float Farthest = 22;

    /// <summary>If a door is too near for a throw, smoke this many metres behind it hides it as well.</summary>
    private const float BehindDoor = 4;
    private const float HoldSeconds = 0.35f;
    private const float LongestThrow = 3.5f;
    private const float Pause = 6;

    private GrenadeController? _grenade;
    private Vector3 _target;
    private float _startedAt,
        _heldSince,
        _nextThought;

    public bool IsThrowing => _grenade != null;

    public void Forget() => _grenade = null;

    /// <summary>Decides whether to throw a grenade. Call this while no enemy is visible.</summary>
    /// <param name="ahead">A place ahead on the bot's route.</param>
    /// <param name="isAttacking">Whether the bot is about to attack a place that enemies hold.</param>
    /// <param name="corner">The corner behind which an enemy has just disappeared, or null.</param>
    /// <param name="screen">The place that smoke should hide, or null.</param>
    public void Consider(PlayerController player, Vector3 ahead, bool isAttacking, Vector3? corner, Vector3? screen)
    {
        if (Time.Now < _nextThought || player.Weaponry.GetGrenade() == null)
            return;
        _nextThought = Time.Now + 1;
        var here = player.Transform.Position;
        var way = Maths.Normalize(ahead with { Y = 0 });
        if (
            Find(player, WeaponId.GrenadeHE) is { } pumpkin
            && PumpkinPlan.FindGate(here, Farthest) is { } gate
            && Begin(player, pumpkin, gate)
        )
            return;
        if (screen is { } open && !memory.IsInSmoke(open) && Find(player, WeaponId.GrenadeSmoke) is { } smoke)
            if (Begin(player, smoke, open, open + Maths.Normalize((open - here) with { Y = 0 }) * BehindDoor))
                return;
        var enemy = corner ?? memory.FindEnemy(here, Farthest, seconds: 3);
        if (enemy is { } behind && Find(player, WeaponId.GrenadeHE) is { } explosive && Begin(player, explosive, behind))
            return;
        if (Find(player, WeaponId.GrenadeFlash) is not { } flash || corner is { } blind && Begin(player, flash, blind))
            return;
        if (isAttacking)
            Begin(player, flash, here + way * 16, here + way * 12, here + way * 9);
    }

    private static GrenadeController? Find(PlayerController player, WeaponId kind) =>
        player.Weaponry.GetWeapon(kind.GetSlot()) is GrenadeController { State: not GrenadeHandState.Thrown } grenade ? grenade : null;

    /// <param name="targets">The possible targets. The first one in range is used.</param>
    /// <returns>Whether there was one. The bot does not always throw.</returns>
    private bool Begin(PlayerController player, GrenadeController grenade, params ReadOnlySpan<Vector3> targets)
    {
        foreach (var target in targets)
        {
            var away = Vector3.Distance(target, player.Transform.Position);
            if (away is < Nearest or > Farthest || FindPitch(grenade, player, target) is not { } pitch || !IsOpen(player, target, pitch))
                continue;
            _nextThought = Time.Now + Pause;
            // Nobody forgets the smoke that they bought for this moment.
            if (grenade.WeaponId == WeaponId.GrenadeSmoke || skill.WantsToThrow())
                (_grenade, _target, _startedAt, _heldSince) = (grenade, target, Time.Now, 0);
            return true;
        }
        return false;
    }

    /// <summary>Takes out the grenade, aims and throws it.</summary>
    public void Go(PlayerController player)
    {
        var isGone = player.Weaponry.GetWeapon(_grenade!.Slot) != _grenade || _grenade.State is GrenadeHandState.Throwing;
        if (isGone || Time.Now - _startedAt > LongestThrow || FindPitch(_grenade, player, _target) is not { } pitch)
        {
            _grenade = null;
            return;
        }
        body.Take(player, _grenade.Slot);
        var way = Maths.Normalize((_target - player.Transform.Position) with { Y = 0 });
        var off = body.TurnTo(player, way + new Vector3(0, MathF.Tan(pitch), 0));
        if (player.Weaponry.CurrentWeapon != _grenade || _grenade.State is not (GrenadeHandState.Ready or GrenadeHandState.ReadyToThrow))
            return;
        if (_heldSince == 0 && off < 6)
            _heldSince = Time.Now;
        body.Input.Fire = _heldSince > 0 && (Time.Now - _heldSince < HoldSeconds || off > 3);
    }

    /// <summary>Returns the pitch, in radians, at which the grenade hits the target, or null if the target is too far away.</summary>
    private static float? FindPitch(GrenadeController grenade, PlayerController player, Vector3 target)
    {
        var flight = grenade.Parameters.GetThrowParameters(ThrowType.Far);
        var speed = flight.ThrowForce / ForcePerSpeed;
        var way = target - player.Weaponry.CameraPosition;
        var away = LevelWays.Flat(way);
        var squared = speed * speed;
        var root = squared * squared - Gravity * (Gravity * away * away + 2 * way.Y * squared);
        return root < 0 ? null : MathF.Atan((squared - MathF.Sqrt(root)) / (Gravity * away)) - MathF.Atan(flight.UpVectorLength);
    }

    /// <summary>Whether nothing is in the way of the grenade's flight.</summary>
    private static bool IsOpen(PlayerController player, Vector3 target, float pitch)
    {
        var eye = player.Weaponry.CameraPosition;
        var way = (target - eye) with { Y = 0 };
        var top = eye + way / 2 + new Vector3(0, MathF.Tan(pitch + 0.16f) * way.Length() / 4, 0);
        return LevelWays.IsFree(eye, top) && LevelWays.IsFree(top, target + new Vector3(0, 0.5f, 0));
    }
}
