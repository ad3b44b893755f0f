/*
 * Turns presses of the aim button into an aim state and applies that state to the gun's parts, the
 * weapon view, the scope sound and the body's animation. Update picks a path by sight type: a
 * scope switches within one step, while a collimator passes through timed phases, measured from
 * the last switch of Aim to gun.LocalTime. Both paths apply the visible result again in each call,
 * so a state set on Aim from outside shows at the next Update. Presses and expired phases change
 * the state only if isLocal is true.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Raises and lowers a gun's sight. A sight on the gun takes a moment, a scope appears at once. On other clients the state comes from
/// snapshots, and this class only shows it.
/// </summary>
internal sealed class GunSight(GunController gun)
{
    private readonly GunSightViewParameters _view = gun.Parameters.GunSightViewParameters;

    /// <summary>The state of aiming. Guns without a sight always have the first state.</summary>
    public StateSimple<AimState> Aim { get; } = new(AimState.NotAiming);
    public SightNearing Nearing { get; } = new(gun.Parameters);

    /// <summary>
    /// Also true while the sight is still rising or being lowered, because any state but NotAiming
    /// counts.
    /// </summary>
    public bool IsCollimatorAiming => gun.Parameters.SightType == SightType.CollimatorSight && Aim.curState != AimState.NotAiming;

    private MecanimController Body => gun.Mecanim;
    private bool IsReady => gun.State.curState == GunState.Ready;

    /// <summary>Whether the player is operating the bolt and therefore cannot use the scope.</summary>
    private bool IsBoltMoving => gun.IsCycling && gun.Parameters.RifleType == RifleType.ZenkType;

    /// <summary>
    /// Scopes only get their state reset here. Collimator guns also get their parts back at once,
    /// with no lowering phase.
    /// </summary>
    public void Reset()
    {
        if (gun.Parameters.SightType == SightType.Default)
            return;
        Enter(AimState.NotAiming);
        if (gun.Parameters.SightType != SightType.CollimatorSight)
            return;
        Show(gun.WeaponMap.GetPart(WeaponPart.SightLense), true);
        Show(gun.WeaponMap.GetPart(WeaponPart.SightReticle), false);
        Show(gun.WeaponMap.GetPart(WeaponPart.Sight), true);
    }

    /// <summary>Stops aiming when the gun is taken out again.</summary>
    public void ResetOnTake()
    {
        if (!IsCollimatorAiming)
            return;
        Body.SetAiming(false);
        Enter(AimState.NotAiming);
        HideSight(1);
    }

    /// <param name="isPressed">Whether the aim button was pressed in this step.</param>
    /// <param name="isLocal">Whether this client decides the state.</param>
    public void Update(bool isPressed, bool isLocal)
    {
        if (gun.Parameters.SightType == SightType.SniperScope)
            UpdateScope(isPressed, isLocal);
        else if (gun.Parameters.SightType == SightType.CollimatorSight)
            UpdateCollimator(isPressed, isLocal);
    }

    private void Enter(AimState state) => Aim.SetState(state, gun.LocalTime);

    private void UpdateScope(bool isPressed, bool isLocal)
    {
        if (Aim.curState == AimState.Aiming)
        {
            // A press wins over an interruption, so it ends aiming for good, whereas AimingReload
            // returns to Aiming without a press once the gun is ready and the bolt is still.
            if (isLocal && isPressed)
                Enter(AimState.NotAiming);
            else if (IsBoltMoving || !IsReady)
                Enter(AimState.AimingReload);
        }
        else if (isLocal && IsReady && !IsBoltMoving && (isPressed || Aim.curState == AimState.AimingReload))
            Enter(AimState.Aiming);
        // Tested after the transitions above, so a press shows in the same step. AimingReload
        // counts as out of the scope.
        if (Aim.curState == AimState.Aiming)
            EnterScope();
        else
            LeaveScope();
    }

    private void EnterScope()
    {
        if (gun.Player!.FpsCamera != null)
            gun.Player.FpsCamera.HideWeaponView();
        gun.Sound.PlayScope();
    }

    private void LeaveScope()
    {
        if (gun.Player!.FpsCamera != null && !gun.IsJustSwitched)
            gun.Player.FpsCamera.ShowWeaponView();
        gun.Sound.StopScope();
    }

    private void UpdateCollimator(bool isPressed, bool isLocal)
    {
        var since = gun.LocalTime - Aim.timeSwitched;
        switch (Aim.curState)
        {
            case AimState.NotAiming:
                ShowSight(1);
                Nearing.Record(0, SightNearingState.Default);
                if (isLocal && isPressed && IsReady)
                    StartAiming();
                break;
            case AimState.StartingAiming:
                // A fraction of the phase: 0.1 s into a duration of 0.4 s gives 0.25. The last
                // step can go slightly above 1.
                var raised = since / _view.AimingStartDuration;
                HideSight(raised);
                Nearing.Record(raised, SightNearingState.Neared);
                if (isLocal && raised > 1)
                    Enter(AimState.Aiming);
                break;
            case AimState.Aiming:
                HideSight(1);
                Nearing.Record(1, SightNearingState.Neared);
                // Losing readiness skips FinishingAiming. Nearing has already recorded 1 in this
                // step and falls to 0 in the next, through the NotAiming case.
                if (isLocal && !IsReady)
                {
                    Reset();
                    Body.SetAiming(false);
                }
                else if (isLocal && isPressed)
                    FinishAiming();
                break;
            case AimState.FinishingAiming:
                var lowered = since / _view.AimingEndDuration;
                ShowSight(lowered);
                // Runs backwards: with a quarter of the lowering done, the recorded progress is
                // 0.75.
                Nearing.Record(1 - lowered, SightNearingState.Default);
                if (isLocal && lowered > 1)
                {
                    Enter(AimState.NotAiming);
                    Body.SetAiming(false);
                }
                break;
        }
    }

    private void StartAiming()
    {
        Enter(AimState.StartingAiming);
        Body.SetAiming(true);
        Body.TriggerAim();
        Nearing.BeginApproach(gun.LocalTime);
    }

    private void FinishAiming()
    {
        Enter(AimState.FinishingAiming);
        Nearing.BeginMovingAway(gun.LocalTime);
        Body.TriggerCancelAiming();
    }

    /// <summary>
    /// Each part has its own threshold, so the sight and its lens can vanish at different moments.
    /// The comparison is strict, and callers pass 1 for a completed movement.
    /// </summary>
    private void HideSight(float progress)
    {
        if (progress > _view.SightDisbleNt)
            Show(gun.WeaponMap.GetPart(WeaponPart.Sight), false);
        if (progress > _view.SightLenseDisbleNt)
            Show(gun.WeaponMap.GetPart(WeaponPart.SightLense), false);
        gun.Sound.PlayScope();
    }

    private void ShowSight(float progress)
    {
        if (progress > _view.SightEnableNt)
            Show(gun.WeaponMap.GetPart(WeaponPart.Sight), true);
        if (progress > _view.SightLenseEnableNt)
            Show(gun.WeaponMap.GetPart(WeaponPart.SightLense), true);
        gun.Sound.StopScope();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        // Guns may lack a part. Since callers repeat this in each step, a part already in the
        // wanted state is left alone.
        if (part != null && part.ActiveSelf != isShown)
            part.SetActive(isShown);
    }
}
