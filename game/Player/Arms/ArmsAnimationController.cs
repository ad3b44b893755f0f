/*
 * Drives footsteps and the first-person sway along two paths that share one step cycle. LateTick
 * advances the cycle from the speed or the legs' phase, and the cycle calls back into this
 * controller, which tells the footstep listeners. OnFirstPersonAimApplied turns the cycle's phase
 * into a shake, measures the turn of the view, writes the sway to ArmsOffset and moves the camera
 * to a placeholder. OnWeaponTaken supplies the placeholder's offset and the strength of the shake.
 * Setup has to come first, because it creates the placeholder and the sway.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Lets the first-person arms sway in front of their camera, keeps that camera at the weapon, and reports footsteps.</summary>
public sealed class ArmsAnimationController : Controller, IWeaponListener, IAimListener, IMovementListener
{
    private const float CentimetresToMetres = 0.01f;

    [Field]
    private OffsetPoints offsetPoints = new();

    [Field]
    private ArmsOffsetInfo armsOffsetInfo = new();

    /// <summary>An object with the rotation of the view.</summary>
    [Field]
    private Transform fpsDirective = null!;

    /// <summary>The parent of the camera that draws the arms.</summary>
    [Field]
    private Transform fpsCamera = null!;

    [Field]
    private FootstepTraceParameters _footstepTraceParameters = new();

    [Field]
    private ArmsAnimationParametres _armsAnimationParametres = new();

    /// <summary>Whether the camera follows the model of the arms.</summary>
    [Field]
    private bool enabledAmTr = true;

    private readonly FootstepCycle _steps;
    private IFootstepListener[] _footstepListeners = [];
    private MecanimController _mecanim = null!;
    private MovementController _movement = null!;
    private ObjectOccludee _occludee = null!;
    private Transform _cameraPlaceholder = null!;
    private ArmsSway _sway = null!;
    private Vector3 _shakeOffset;
    private float _weaponShakeMultiplier;
    private float _shakeFadeIn;

    public FootstepCycle Steps => _steps;

    /// <summary>
    /// Assigned here because a field initializer cannot refer to instance members. The lambda reads
    /// the field at each use, so a settings object assigned later is picked up.
    /// </summary>
    public ArmsAnimationController() => _steps = new(() => _footstepTraceParameters, NotifyFootstep, NotifyOffsetFootstep);

    /// <summary>The position of the arms' camera relative to its normal position.</summary>
    public TransformTR ArmsOffset { get; } = new();

    public override void Setup()
    {
        base.Setup();
        Enabled = false;
        _mecanim = this.GetRequireComponent<MecanimController>();
        _occludee = this.GetRequireComponent<ObjectOccludee>();
        _movement = this.GetRequireComponent<MovementController>();
        _cameraPlaceholder = new SceneObject("FPS_CamPlaceholder").Transform;
        _cameraPlaceholder.SetParent(Transform, keepWorld: false);
        // The sway keeps this array, so it must be filled first. Assigning another array to
        // pointTR later would not reach the sway.
        offsetPoints.pointTR = [.. offsetPoints.point.Select(p => new TransformTRS { pos = p.LocalPosition, rot = p.LocalEulerAngles })];
        _sway = new ArmsSway(armsOffsetInfo, offsetPoints.pointTR);
        _footstepListeners = GetComponents<IFootstepListener>();
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        // The next turn is measured from these angles. Angles left from earlier use would look
        // like a sudden jerk of the view.
        armsOffsetInfo.prevAngles = fpsCamera.EulerAngles;
        _steps.Reset();
        _shakeOffset = Vector3.Zero;
        // The player may already hold the knife.
        Enabled = true;
    }

    public override void OnReleased()
    {
        base.OnReleased();
        // Makes the target of the shake zero until a weapon is taken again.
        _weaponShakeMultiplier = 0;
    }

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        // The local offset set by OnWeaponTaken now counts from this model's chest.
        _cameraPlaceholder.SetParent(bipedMap.Spine2, keepWorld: false);
    }

    public override void LateTick()
    {
        if (_movement.CurrentStateId() != MovementStateId.Walk)
            return;
        var speed = _movement.TranslationData.HorizontalSpeed();
        // Only a visible third-person character has its legs followed. The other two cases derive
        // the rhythm from the speed, each with its own curve.
        if (IsFps)
            CountSteps(_footstepTraceParameters.FootstepCycleSpeedCurveFPS, speed);
        else if (_occludee.State == OcclusionState.Visible)
            _steps.FollowLegs(speed, _mecanim.GetFootstepPhase(), Time.Now, Time.Delta);
        else
            CountSteps(_footstepTraceParameters.FootstepCycleSpeedCurveTPS, speed);
    }

    private void CountSteps(Curve rate, float speed)
    {
        _steps.FollowSpeed(speed, rate, Time.Now, Time.Delta);
        // Seconds restarts with each new count, so the shake fades in again after a stop.
        if (_steps.IsCounting)
            _shakeFadeIn = _armsAnimationParametres.ArmsShakingMultiplier.Evaluate(_steps.Seconds);
    }

    private void NotifyFootstep()
    {
        foreach (var listener in _footstepListeners)
            listener.OnFootstep();
    }

    private void NotifyOffsetFootstep()
    {
        foreach (var listener in _footstepListeners)
            listener.OnOffsetFootstep();
    }

    public void OnWeaponTaken(WeaponController weapon)
    {
        var place = armsOffsetInfo.curFPSCamTR = GetWeaponCameraOffset(weapon);
        _cameraPlaceholder.SetLocal(place.pos, Maths.Euler(place.rot));
        // Kept for Shake, which runs on each aim update without access to the weapon.
        _weaponShakeMultiplier = weapon.AnimationParameters.ArmsShakeMult;
    }

    /// <summary>Returns the position of the arms' camera relative to the chest.</summary>
    public static TransformTR GetWeaponCameraOffset(WeaponController weapon)
    {
        var held = weapon.AnimationParameters;
        var isStandard = PlayerFPSCamera.CurrentFovType == FieldOfViewType.Standard;
        return (isStandard ? held.fpsCamOffset : held.FpsCamOffsetClassic).Clone();
    }

    public void OnFirstPersonAimApplied()
    {
        if (!IsFps)
            return;
        Shake();
        // Watch has to precede Move, which reads the smoothed turning speed that Watch stores.
        var turn = _sway.Watch(fpsDirective.EulerAngles, Time.Delta);
        foreach (var listener in _footstepListeners)
            listener.OnTurnSpeed(turn);
        // Vertical speed is removed so that falling does not count as running.
        _sway.Move((_movement.Velocity() with { Y = 0 }).Length(), Time.Now, Time.Delta, ArmsOffset);
        // Move overwrites the position, so the shake can only be added afterwards.
        ArmsOffset.pos += _shakeOffset;
        if (enabledAmTr)
            (fpsCamera.Position, fpsCamera.Rotation) = (_cameraPlaceholder.Position, _cameraPlaceholder.Rotation);
    }

    public void OnCharacterAimApplied() { }

    private void Shake()
    {
        var target = Vector3.Zero;
        if (_steps.IsCounting)
        {
            // The curves are in centimetres: a value of 2 with a weapon multiplier of 1 and a
            // fade-in of 0.5 gives 0.01 metres.
            var strength = CentimetresToMetres * _weaponShakeMultiplier * _shakeFadeIn;
            target = _armsAnimationParametres.Animation.Evaluate(_steps.Phase) * strength;
        }
        // Covers a third of the remaining distance in a frame of 1/60 second. When counting ends
        // the target is zero, so the arms glide back instead of snapping.
        _shakeOffset = Maths.Lerp(_shakeOffset, target, Time.Delta * 20);
    }

    public void OnMovementReady() { }

    public void OnJumped() => _sway.Jump(Time.Now);

    public void OnLanded(float value) => _sway.Land(value, Time.Now);

    public void OnCrouched() { }

    public void OnStoodUp() { }
}
