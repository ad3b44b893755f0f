using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Fights a visible enemy: stands for a burst, steps aside, fires again. A bot that is hurt or out of ammunition falls back behind
/// cover, reloads, and waits for the enemy to follow.
/// </summary>
internal sealed class PracticeFight(PracticeBody body, PracticeEyes eyes, PracticeSkill skill)
{
    /// <summary>Rifles are accurate below this speed, in metres per second.</summary>
    private const float SteadySpeed = 1.2f;

    /// <summary>The range of a knife, in metres.</summary>
    private const float KnifeReach = 1.7f;
    private const float CloseQuarters = 5;
    private const float TooClose = 4;
    private const float PistolReach = 18;

    /// <summary>Beyond this distance, in metres, a red dot is worth the time that it takes to raise the gun.</summary>
    private const float RedDotFrom = 10;

    /// <summary>Half the width of a body, in metres, and the aiming error in degrees at which a bot always fires.</summary>
    private const float HalfBody = 0.28f;
    private const float LeastAngle = 1;

    /// <summary>Unskilled bots fire as if a body were this many times wider.</summary>
    private const float Hasty = 2.2f;
    private const float LongestFallback = 5;

    /// <summary>To cover that is nearer than this, in metres, a bot walks backwards.</summary>
    private const float NearCover = 6;
    private const float LongestBurst = 1.5f;

    private readonly PracticeGunHabit _unarmed = new();

    private bool _isBurst,
        _isCrouched,
        _heldFire,
        _wasHurt,
        _isBackingOff;
    private int _roundsLeft,
        _lastMagazine;
    private float _phaseEnds,
        _nextTap,
        _fallbackEnds;
    private float _side;
    private Vector3? _cover;

    public bool IsFallingBack => _cover != null;

    /// <summary>Whether the bot stands to fire. Otherwise it changes its place.</summary>
    public bool IsShooting => _isBurst;

    public void Forget() => (_cover, _wasHurt, _isBurst) = (null, false, false);

    public void Fight(PlayerController player, LevelWays? ways)
    {
        var input = body.Input;
        var target = eyes.AimPoint;
        var away = Vector3.Distance(target, player.Weaponry.CameraPosition);
        body.Take(player, ChooseWeapon(player.Weaponry, away).Slot);
        var weapon = player.Weaponry.CurrentWeapon;
        var gun = weapon as GunController;
        var habit = skill.HabitOf(weapon!.WeaponId) ?? _unarmed;
        var velocity = (eyes.Enemy!.Movement.Velocity() - player.Movement.Velocity()) * skill.Tracking;
        var off = body.TurnTo(player, target - player.Weaponry.CameraPosition, velocity, FindPull(player, gun));
        if (ways != null && WantsToFallBack(player, gun, away))
            FallBack(player, ways);

        Step(player, gun, habit, away);
        var isOnTarget = off < Math.Max(LeastAngle, MathF.Atan2(HalfBody * Maths.Lerp(Hasty, 1, skill.Level), away) * Maths.RadToDeg);
        if (gun == null)
            input.Fire = isOnTarget && weapon is KnifeController && away < KnifeReach + 1;
        else if (gun.Rounds.Magazine == 0)
            input.Reload = true;
        else if (_isBurst && isOnTarget && eyes.IsReady && IsSteady(player, gun, habit, away))
            PullTrigger(gun, away);
        _heldFire = input.Fire;
    }

    private static WeaponController ChooseWeapon(WeaponryController weaponry, float away)
    {
        var best = weaponry.GetBestWeapon();
        if (best is not GunController { Rounds: { Magazine: 0 } rounds })
            return best;
        // Taking the pistol is faster than reloading.
        var pistol = weaponry.GetWeapon(WeaponId.USP.GetSlot());
        if (pistol is GunController { Rounds.Magazine: > 0 } && (away < PistolReach || rounds.Reserve == 0))
            return pistol;
        return rounds.Reserve == 0 ? weaponry.GetWeapon(WeaponId.Knife.GetSlot()) ?? best : best;
    }

    /// <summary>Returns how much of the recoil the bot compensates.</summary>
    private Vector2 FindPull(PlayerController player, GunController? gun)
    {
        if (gun == null || gun.SecondsSinceShot > 0.5f)
            return default;
        var tilt = player.MainCameraHolder.LocalEulerAngles;
        var share = skill.RecoilControl / Math.Max(0.1f, gun.Parameters.RecoilParameters.cameraDeviationCoeff);
        return new Vector2(-Maths.DeltaAngle(0, tilt.X), Maths.DeltaAngle(0, tilt.Y)) * share;
    }

    private void Step(PlayerController player, GunController? gun, PracticeGunHabit habit, float away)
    {
        var input = body.Input;
        if (gun == null)
        {
            // With a knife, approach the enemy in a zigzag.
            (input.MoveY, input.MoveX) = (away > KnifeReach ? 1 : 0, MathF.Sin(Time.Now * 5) * (away > 4 ? 0.7f : 0.2f));
            return;
        }
        if (_lastMagazine > gun.Rounds.Magazine)
            _roundsLeft -= _lastMagazine - gun.Rounds.Magazine;
        _lastMagazine = gun.Rounds.Magazine;
        if (_isBurst && (_roundsLeft <= 0 || gun.Rounds.Magazine == 0) || Time.Now >= _phaseEnds)
            ChangePhase(habit, away);
        var mayWalk = !_isBurst || away <= habit.WalkingReach;
        input.MoveX = mayWalk ? _side : 0;
        input.MoveY =
            away < TooClose ? -1
            : mayWalk && away > habit.Reach ? 1
            : 0;
        input.Crouch = _isBurst && _isCrouched;
        body.Fly(player, Vector3.Zero);
        if (NeedsSight(gun, away))
            input.Aim = true;
    }

    private void ChangePhase(PracticeGunHabit habit, float away)
    {
        _isBurst = !_isBurst;
        // Bursts are longer close to an enemy.
        var rounds = Rand.Range(habit.Burst.X, habit.Burst.Y) * (away < CloseQuarters * 2 ? 2 : 1);
        _roundsLeft = (int)MathF.Round(rounds);
        _phaseEnds = Time.Now + (_isBurst ? LongestBurst : Rand.Range(habit.Pause.X, habit.Pause.Y));
        _side = _side == 0 || Rand.Value < 0.6f ? (Rand.Value < 0.5f ? -1 : 1) : -_side;
        _isCrouched = _isBurst && away > CloseQuarters * 2 && skill.WantsToCrouch();
    }

    /// <summary>Whether to aim through the sight. Scopes always need it, red dots only for long shots.</summary>
    private bool NeedsSight(GunController gun, float away) =>
        gun.Aim.curState == AimState.NotAiming
        && gun.State.curState == GunState.Ready
        && (gun.Parameters.SightType == SightType.SniperScope ? away > CloseQuarters : IsCollimator(gun) && away > RedDotFrom);

    private static bool IsCollimator(GunController gun) => gun.Parameters.SightType == SightType.CollimatorSight;

    /// <summary>Stops aiming through the sight after a fight.</summary>
    public void LowerSight(GunController gun)
    {
        if (gun.Aim.curState == AimState.Aiming && gun.State.curState == GunState.Ready)
            body.Input.Aim = true;
    }

    private static bool IsSteady(PlayerController player, GunController gun, PracticeGunHabit habit, float away)
    {
        if (gun.Parameters.SightType == SightType.SniperScope && away > CloseQuarters && gun.Aim.curState != AimState.Aiming)
            return false;
        return away <= habit.WalkingReach || PracticeBody.IsFlying(player) || LevelWays.Flat(player.Movement.Velocity()) < SteadySpeed;
    }

    private void PullTrigger(GunController gun, float away)
    {
        if (gun.Parameters.RifleType == RifleType.Automatic)
        {
            body.Input.Fire = true;
            return;
        }
        if (_heldFire || Time.Now < _nextTap)
            return;
        body.Input.Fire = true;
        _nextTap = Time.Now + Math.Max(gun.ShotInterval, 0.13f + away * 0.006f) * Rand.Range(1, 1.4f);
    }

    private bool WantsToFallBack(PlayerController player, GunController? gun, float away)
    {
        if (_cover != null || away < CloseQuarters || gun == null)
            return false;
        if (gun.Rounds.Magazine == 0)
            return gun.State.curState == GunState.Ready && skill.IsCautious();
        if (_wasHurt || player.Owner!.GetHealth() >= skill.Settings.HurtBelow)
            return false;
        // Decide this once per life, not every frame.
        _wasHurt = true;
        return skill.IsCautious();
    }

    private void FallBack(PlayerController player, LevelWays ways)
    {
        var eye = eyes.Enemy!.Transform.Position + new Vector3(0, 1.5f, 0);
        _cover = ways.FindCover(player.Transform.Position, eye, within: 12);
        _isBackingOff = _cover is { } cover && Vector3.Distance(cover, player.Transform.Position) < NearCover;
        _fallbackEnds = Time.Now + LongestFallback;
        body.ForgetWay();
    }

    /// <summary>Runs for cover, or walks backwards and keeps looking at the enemy.</summary>
    public void KeepFallingBack(PlayerController player, LevelWays ways)
    {
        var isThere = body.GoTo(player, _cover!.Value, ways);
        body.TurnTo(player, _isBackingOff ? eyes.LastSeen - player.Transform.Position : body.Heading);
        if (player.Weaponry.CurrentWeapon is GunController { Rounds.IsLow: true })
            body.Input.Reload = eyes.Enemy == null;
        if (isThere || Time.Now > _fallbackEnds)
            _cover = null;
    }
}
