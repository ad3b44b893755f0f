/*
 * Turns input steps or snapshots into view angles, a weapon placement and a pose. ApplyInput and
 * ApplySnapshot update _aimingData and the transforms at once and put the pose for the view mode
 * in _pendingPose. OnAnimatorEvaluated then runs that pose, because the animation would overwrite
 * bones that were set earlier. Weapon and movement events switch small state machines, which
 * ApplyInput advances. States and blends share LocalTime as their clock. Setup must come first,
 * and OnBipedMapChanged must have supplied the model before a character is posed.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Knows where a player looks, and turns their body and weapon in that direction: the first-person arms, or the character that others see.
/// Angles change at once. Bones are rotated after the frame's animation.
/// </summary>
public sealed class AimController
    : Controller,
        ISyncedController<StateSyncMessage, AimInputMessage>,
        IWeaponListener,
        IMovementListener,
        IOcclusionHandler,
        IAnimatorListener
{
    /// <summary>
    /// Pitch and Yaw are the channels of _aimHistory. Whoever reads the samples depends on these
    /// numbers.
    /// </summary>
    private const int Pitch = 0;
    private const int Yaw = 1;
    /// <summary>
    /// Seconds by which two times may differ and still count as the same step. From 128 seconds on,
    /// neighbouring floats are about 0.000015 apart, so there the times must be equal.
    /// </summary>
    private const float SameTime = 0.00001f;

    [Field]
    private bool _overrideSpineRotation = true;

    /// <summary>How far down and up a player can look, in degrees.</summary>
    [Field]
    private float minimumX = -85;

    [Field]
    private float maximumX = 85;

    /// <summary>The object at the player's eyes. It is tilted and lowered; the player's own object turns to the sides.</summary>
    [Field]
    private Transform FPSP_go = null!;

    /// <summary>The chest of the first-person arms.</summary>
    [Field]
    private Transform spineDirector = null!;

    [Field]
    private AimingParameters aimingParameters = new();

    [Field]
    private TuningParams tuningParams = new();

    /// <summary>
    /// Setup gives these angles to the head directive as its local rotation, which stays when the
    /// directive moves to the head bone.
    /// </summary>
    [Field]
    private Vector3 _headDirectiveAngles;

    private readonly ValueBlender _landing = new();
    private readonly ValueBlender _stance = new();
    private readonly StateSimple<ViewMode> _viewModeState = new();
    private readonly StateSimple<StancePhase> _stanceState = new();
    private readonly StateSimple<WeaponOffsetPhase> _weaponOffsetState = new();
    private readonly SampleHistory _aimHistory = new(2);
    /// <summary>
    /// Reused by GetSnapshot, so a caller must finish with one snapshot before it asks for the
    /// next.
    /// </summary>
    private readonly StateSyncMessage _snapshot = new();
    /// <summary>
    /// The two delegates are made once in the constructor, so that PoseOf does not allocate one in
    /// each step.
    /// </summary>
    private readonly Action _poseFirstPerson;
    private readonly Action _poseCharacter;

    private MovementController _movement = null!;
    private MecanimController _mecanim = null!;
    private IAimListener[] _aimListeners = [];
    private Transform _weaponHolder = null!;
    private Transform _headDirective = null!;
    private Transform _model = null!;

    private AimingData _aimingData = new();
    private Visibility _visibility;
    /// <summary>
    /// The targets are the places of the held weapon. The placements are where the weapon is now,
    /// on its way from the start values in _aimingData to the targets.
    /// </summary>
    private TransformTR _standingTarget = new();
    private TransformTR _crouchingTarget = new();
    private TransformTR _standingPlacement = new();
    private TransformTR _crouchingPlacement = new();
    /// <summary>
    /// False until the first weapon after a release. That weapon has no earlier placement to move
    /// from, so it is placed directly.
    /// </summary>
    private bool _hasWeaponOffsets;
    /// <summary>
    /// The pose that waits for the animator, or null if the bones should stay as animated.
    /// </summary>
    private Action? _pendingPose;
    private float _lastFirstPersonPoseTime;
    private float _lastCharacterPoseTime;

    public AimController() => (_poseFirstPerson, _poseCharacter) = (PoseFirstPerson, PoseCharacter);

    /// <summary>Whether the character is posed by the aim. Otherwise it keeps its animated pose.</summary>
    public bool PoseEnabled { get; set; } = true;

    /// <summary>The length of the last input step in seconds.</summary>
    public float DeltaTime { get; private set; }

    /// <summary>The time of the last input step or snapshot, by the player's clock.</summary>
    public float LocalTime { get; private set; }

    /// <summary>The pitch (down is positive) and yaw in degrees.</summary>
    public Vector3 AimAngles => new(_aimingData.lookAngles.X, _aimingData.bodyAngles.Y, 0);

    public bool WasFirstPersonPosedAt(float time) => Math.Abs(time - _lastFirstPersonPoseTime) < SameTime;

    public bool WasCharacterPosedAt(float time) => Math.Abs(time - _lastCharacterPoseTime) < SameTime;

    public override void Setup()
    {
        base.Setup();
        var curves = aimingParameters.generalData;
        // The curves are registered before RestBlenders, which selects curves by their id.
        CurveRegistry.Register(aimingParameters.fpsAdditiveOffsetOnLand);
        CurveRegistry.Register(aimingParameters.FPSOffsetCurveStandToCrouch);
        CurveRegistry.Register(aimingParameters.FPSOffsetCurveCrouchToStand);
        CurveRegistry.Register(curves.curve00);
        CurveRegistry.Register(curves.curve01);
        CurveRegistry.Register(curves.curve11);
        _movement = this.GetRequireComponent<MovementController>();
        _mecanim = this.GetRequireComponent<MecanimController>();
        // Both places start under the player's own transform, because the bones are not known yet.
        // OnBipedMapChanged moves them.
        _weaponHolder = AddPlace("WeaponHolder", aimingParameters.defaultWeaponOffset.pos, aimingParameters.defaultWeaponOffset.rot);
        _headDirective = AddPlace("HeadDirective", Vector3.Zero, _headDirectiveAngles);
        _aimListeners = GetComponents<IAimListener>();
        RestBlenders();
    }

    private Transform AddPlace(string name, Vector3 position, Vector3 angles)
    {
        var place = new SceneObject(name).Transform;
        place.SetParent(Transform, keepWorld: false);
        place.SetLocal(position, Maths.Euler(angles));
        return place;
    }

    private void RestBlenders()
    {
        _landing.SetCurve(aimingParameters.generalData.curve00.id, 1, 0);
        _stance.SetCurve(aimingParameters.generalData.curve11.id, 1, 0);
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        RestBlenders();
        // Set here as well as by occlusion, so that a player who was hidden before does not go on
        // ignoring snapshots.
        _visibility = Visibility.Visible;
        // Takes over the direction in which the player was placed, so that the first input
        // continues from there.
        var angles = Transform.EulerAngles;
        (_aimingData.bodyAngles, _aimingData.lookAngles) = (new(0, angles.Y, 0), new(angles.X, 0, 0));
        ApplyAngles();
        // Samples from before would mix the old direction with the new one.
        _aimHistory.Clear();
        _stanceState.SetState(StancePhase.Stand, LocalTime);
    }

    public override void OnCharacterBipedSet(BipedMap bipedMap) => bipedMap.Head!.LocalEulerAngles = aimingParameters.defaultHeadRotation;

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        _model = bipedMap.Transform;
        // With keepWorld false the local offsets stay, so the places follow the bones of the new
        // model. The head directive loses its position but keeps its rotation.
        _weaponHolder.SetParent(bipedMap.Spine2, keepWorld: false);
        _headDirective.SetParent(bipedMap.Head, keepWorld: false);
        _headDirective.LocalPosition = Vector3.Zero;
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        _viewModeState.SetState(viewMode, LocalTime);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        // A pose left over from this use must not be applied to the object afterwards.
        _pendingPose = null;
        _hasWeaponOffsets = false;
    }

    public void ApplyInput(AimInputMessage input, float deltaTime, float time)
    {
        // Must come before the new time is set, because it stores the angles of the previous step
        // with the time of that step.
        Remember();
        (DeltaTime, LocalTime) = (deltaTime, time);
        Look(input.delta);
        // Needs the new LocalTime, as does FollowStance, because both measure progress from the
        // time of the last switch.
        PlaceWeapon();
        FollowStance();
        _pendingPose = PoseOf(_viewModeState.curState);
    }

    public StateSyncMessage GetSnapshot()
    {
        // Cloned, because later steps go on changing _aimingData. The samples are not cloned: the
        // message refers to the live history.
        _snapshot.aimingData = _aimingData.Clone();
        Remember();
        _snapshot.samples = _aimHistory;
        return _snapshot;
    }

    public void ApplySnapshot(StateSyncMessage snapshot)
    {
        // The time moves on even if the snapshot is then ignored, so states switched later still
        // get a current time.
        LocalTime = snapshot.Time;
        var (look, body) = (snapshot.aimingData.lookAngles, snapshot.aimingData.bodyAngles);
        // Hidden players are not turned or posed. An angle that is NaN or infinite would spoil the
        // transforms, so such a snapshot is dropped whole.
        if (_visibility == Visibility.Invisible || !IsFinite(look) || !IsFinite(body))
            return;
        // Weapon offset and stance blend come with this data, so PlaceWeapon and FollowStance are
        // not run for snapshots.
        _aimingData = snapshot.aimingData.Clone();
        ApplyAngles();
        _pendingPose = PoseOf(_viewModeState.curState);
    }

    /// <summary>
    /// One sum is enough: NaN or infinity in a component stays in it, and opposite infinities add
    /// up to NaN.
    /// </summary>
    private static bool IsFinite(Vector3 v) => float.IsFinite(v.X + v.Y + v.Z);

    /// <summary>
    /// Returns null for other view modes, which also discards a pose that was still waiting.
    /// </summary>
    private Action? PoseOf(ViewMode viewMode) =>
        viewMode switch
        {
            ViewMode.FPS => _poseFirstPerson,
            ViewMode.TPS => _poseCharacter,
            _ => null,
        };

    /// <summary>
    /// Stores a sample of the view. With the samples, other clients can reproduce it more closely than with snapshots alone.
    /// </summary>
    private void Remember()
    {
        // Push starts the sample for this time, and the two Set calls fill its channels.
        _aimHistory.Push(LocalTime);
        _aimHistory.Set(Pitch, _aimingData.lookAngles.X);
        _aimHistory.Set(Yaw, _aimingData.bodyAngles.Y);
    }

    private void Look(Vector2 delta)
    {
        // The delta has yaw in Y and pitch in X. A yaw of -170 with a delta of -20 gives -190,
        // which wraps to 170.
        var yaw = _aimingData.bodyAngles.Y + delta.Y;
        if (yaw < -180)
            yaw += 360;
        // Positive pitch looks up here, but down in a transform.
        var pitch = -_aimingData.lookAngles.X;
        // Angles taken from a transform may be given as 350 instead of -10. Then pitch is -350 and
        // becomes 10, which is 10 degrees up. Without this step the clamp would force it to
        // minimumX. A delta of 5 makes it 15, stored as -15.
        if (pitch < -180)
            pitch += 360;
        pitch = Math.Clamp(pitch + delta.X, minimumX, maximumX);
        (_aimingData.bodyAngles, _aimingData.lookAngles) = (new(0, yaw, 0), new(-pitch, yaw, 0));
        ApplyAngles();
    }

    private void ApplyAngles()
    {
        // The yaw is left out although Look also stores it in lookAngles. The player's own object
        // already turns by it.
        FPSP_go.LocalEulerAngles = new(_aimingData.lookAngles.X, 0, 0);
        CachedTransform.EulerAngles = _aimingData.bodyAngles;
    }

    /// <summary>Moves the weapon from the position of the previous one to its own, for standing or crouching.</summary>
    private void PlaceWeapon()
    {
        var data = _aimingData;
        if (_weaponOffsetState.curState == WeaponOffsetPhase.Translation)
        {
            var (since, duration) = (_weaponOffsetState.timeSwitched, aimingParameters.weaponPHTDuration);
            _weaponOffsetState.isJustSwitched = false;
            // Evaluated before the phase may end below. Afterwards weaponTransition keeps its last
            // value, so the placements stay where the movement stopped.
            data.weaponTransition = CurvedValue.EvaluateCurve(aimingParameters.weaponPHTCurve, duration, since, LocalTime);
            if (LocalTime - since > duration)
                _weaponOffsetState.SetState(WeaponOffsetPhase.NotStated, LocalTime);
        }
        // A transition of 0 gives the previous weapon's place and 1 the new one's.
        _standingPlacement = MathUtils.LerpTR(data.standingFrom, _standingTarget, data.weaponTransition);
        _crouchingPlacement = MathUtils.LerpTR(data.crouchingFrom, _crouchingTarget, data.weaponTransition);
        var feet = _movement.TranslationData;
        // Maps the stance from -1..1 to a share of 0..1, lowered by a negative jump coefficient.
        // With a target of 1 and a coefficient of 0, the share is 1. With a coefficient of -1 the
        // inner value is 1/3 and the share 2/3. A target of -1 gives 0 while the inner value is
        // not below -1.
        data.standShare = (Math.Min(feet.standType.target, Math.Min(0, feet.jumpCoeff.value) / 3 * 2 + 1) + 1) * 0.5f;
        // A share of 0 gives the crouching placement and 1 the standing one.
        data.weaponOffset = MathUtils.LerpTR(_crouchingPlacement, _standingPlacement, data.standShare);
        _mecanim.SetArmsOffset(1 - data.standShare);
    }

    private void FollowStance()
    {
        Follow(StancePhase.Stand, StancePhase.FinishedStand, aimingParameters.FPSOffsetCurveStandToCrouch);
        Follow(StancePhase.Crouch, StancePhase.FinishedCrouch, aimingParameters.FPSOffsetCurveCrouchToStand);
        // Evaluated after both Follow calls, so a blend that starts in this step already counts in
        // it. It also runs between phases, which keeps the eye height at the end of the last
        // blend.
        _aimingData.stanceBlend = _stance.Evaluate(LocalTime);
    }

    private void Follow(StancePhase phase, StancePhase finished, CurvedValue curve)
    {
        if (_stanceState.curState != phase)
            return;
        // The blend starts once per switch, at the first step after it. It begins at the current
        // stanceBlend, so a stance that is interrupted halfway continues without a jump.
        if (_stanceState.isJustSwitched)
        {
            _stanceState.isJustSwitched = false;
            _stance.BlendTo(curve.duration, curve, _aimingData.stanceBlend, LocalTime);
        }
        // The phase ends after weaponMTDuration, whatever the duration of the curve.
        if (LocalTime - _stanceState.timeSwitched > aimingParameters.weaponMTDuration)
            _stanceState.SetState(finished, LocalTime);
    }

    public void OnWeaponTaken(WeaponController weapon)
    {
        // The new weapon starts where the old one is now, even in the middle of a movement. The
        // copies keep that start fixed while the placements change.
        var held = weapon.AnimationParameters;
        (_aimingData.crouchingFrom, _aimingData.standingFrom) = (_crouchingPlacement.Clone(), _standingPlacement.Clone());
        (_standingTarget, _crouchingTarget) = (held.weaponDirectorOnStand.Clone(), held.weaponDirectorOnCrouch.Clone());
        spineDirector.LocalEulerAngles = held.spineFPSDirectorTR.rot;
        // Start and target are the same for the first weapon, so the transition that follows does
        // not move it.
        if (!_hasWeaponOffsets)
        {
            _weaponHolder.SetLocal(held.weaponDirectorOnStand.pos, Maths.Euler(held.weaponDirectorOnStand.rot));
            (_aimingData.crouchingFrom, _aimingData.standingFrom) = (held.weaponDirectorOnCrouch, held.weaponDirectorOnStand);
            (_crouchingPlacement, _standingPlacement) = (held.weaponDirectorOnCrouch.Clone(), held.weaponDirectorOnStand.Clone());
            _hasWeaponOffsets = true;
        }
        _weaponOffsetState.SetState(WeaponOffsetPhase.Translation, LocalTime);
    }

    public void OnMovementReady() { }

    /// <summary>
    /// A jump ends a crouch. A player who already stands keeps the current phase and its blend.
    /// </summary>
    public void OnJumped() => ChangeStance(StancePhase.Stand, StancePhase.Crouch, StancePhase.FinishedCrouch);

    public void OnLanded(float value)
    {
        // Starts from the present offset, so a second landing soon after the first does not make
        // the view jump.
        _landing.BlendTo(0.1f, aimingParameters.fpsAdditiveOffsetOnLand, _landing.Evaluate(LocalTime), LocalTime);
        // Set without a test of the current phase, so each landing starts the standing phase
        // again.
        _stanceState.SetState(StancePhase.Stand, LocalTime);
    }

    public void OnCrouched() => ChangeStance(StancePhase.Crouch, StancePhase.Stand, StancePhase.FinishedStand);

    /// <summary>
    /// Also accepts NotStated, so a player without a stance yet can stand up.
    /// </summary>
    public void OnStoodUp() => ChangeStance(StancePhase.Stand, StancePhase.NotStated, StancePhase.Crouch, StancePhase.FinishedCrouch);

    private void ChangeStance(StancePhase to, params ReadOnlySpan<StancePhase> from)
    {
        // Ignores an event that does not fit the current phase. Otherwise a repeated event would
        // restart the timing and the blend.
        if (from.Contains(_stanceState.curState))
            _stanceState.SetState(to, LocalTime);
    }

    void IOcclusionHandler.OnVisible() => _visibility = Visibility.Visible;

    void IOcclusionHandler.OnVisibleLate() { }

    /// <summary>
    /// ApplySnapshot skips hidden players, while ApplyInput does not look at the visibility.
    /// </summary>
    void IOcclusionHandler.OnInvisible() => _visibility = Visibility.Invisible;

    public void OnAnimatorEvaluated()
    {
        var pose = _pendingPose;
        // Cleared before the call, so a pose is applied once per step or snapshot. If the animator
        // runs again without a new one, its own pose stays.
        _pendingPose = null;
        pose?.Invoke();
    }

    public void OnAnimatorSynced() { }

    private void PoseFirstPerson()
    {
        if (_viewModeState.isJustSwitched)
        {
            _viewModeState.isJustSwitched = false;
            _mecanim.SetArmsOffset(0);
        }
        var (crouched, standing) = (aimingParameters.FPSOffsetCrouch.pos, aimingParameters.FPSOffsetStand.pos);
        // The dip after landing and the lag of the eyes from the movement are added up as one
        // vertical offset.
        var sunk = new Vector3(0, _landing.Evaluate(LocalTime) + _movement.EyeLag, 0);
        // A stanceBlend of 0 is the crouching eye position and 1 the standing one.
        FPSP_go.LocalPosition = MathUtils.LerpAngles(crouched, standing, _aimingData.stanceBlend) + sunk;
        var chest = BipedMap.Spine2!;
        (chest.Position, chest.Rotation) = (spineDirector.Position, spineDirector.Rotation);
        // Called after the chest is in place, so listeners can build on its final position.
        foreach (var listener in _aimListeners)
            listener.OnFirstPersonAimApplied();
        _lastFirstPersonPoseTime = LocalTime;
    }

    private void PoseCharacter()
    {
        // Leaves the bones, the listeners and the pose time untouched, so WasCharacterPosedAt does
        // not report this step.
        if (!_overrideSpineRotation || !PoseEnabled)
            return;
        _viewModeState.isJustSwitched = false;
        // Must come before the spine is bent and the head turned, because both calculations use
        // the holder's rotation.
        _weaponHolder.SetLocal(_aimingData.weaponOffset.pos, Maths.Euler(_aimingData.weaponOffset.rot));
        if (!tuningParams.disableSpinesRotation)
            BendSpine(BipedMap.Spine1!, BipedMap.Spine2!);
        foreach (var listener in _aimListeners)
            listener.OnCharacterAimApplied();
        _lastCharacterPoseTime = LocalTime;
        var head = BipedMap.Head!;
        // The head comes last. Bending the spine also moves the head and the weapon holder, so
        // their rotations are final only now.
        head.Rotation = SpineBend.Face(
            head.Rotation,
            _headDirective.Rotation,
            _weaponHolder.Rotation,
            aimingParameters.headOffset,
            Transform.Up
        );
    }

    private void BendSpine(Transform lower, Transform upper)
    {
        var angles = SpineBend.Angles(
            FPSP_go.EulerAngles,
            _weaponHolder.EulerAngles,
            _model.EulerAngles,
            aimingParameters.verticalClamp,
            aimingParameters.horizontalClamp
        );
        var bend = new SpineBend(lower.Rotation, upper.Rotation, _weaponHolder.Rotation, Transform.Up);
        // The roll is kept in _aimingData and passed to the next call, so each bend builds on the
        // previous one. Turn must run before Lower and Upper are read.
        _aimingData.spineRoll = bend.Turn(angles, _aimingData.spineRoll);
        // The lower bone is set first, because turning it carries the upper one along. Setting the
        // upper bone afterwards gives it its intended world rotation.
        lower.Rotation = bend.Lower;
        upper.Rotation = bend.Upper;
    }
}
