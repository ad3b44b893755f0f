/*
 * Turns game events into parameters and triggers of the animator on a player's current model, and
 * answers questions about the weapon's state. Setup comes first, because model changes, input and
 * snapshots use the synchronizer it creates. When input drives the player, ApplyInput queues a
 * recording that LateTick runs, and GetSnapshot captures the animator's state. For other clients'
 * players, ApplySnapshot hands the received state to the synchronizer. Both paths set the mode,
 * which decides when listeners are told and whether GetLayerState reads the animator or the
 * received data.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Controls the animator of a player's visible model. Other code reports events here and does not need to know the parameters of the graph.
/// On other clients snapshots control the animator.
/// </summary>
public sealed class MecanimController : Controller, ISyncedController<MecanimSnapshot, MecanimInput>, IOcclusionHandler
{
    private const int WeaponLayer = 1;

    private static readonly Shared<string, WeaponStates> _statesOf = new(weapon => new WeaponStates(weapon));

    /// <summary>
    /// The strings have to match the parameter names in the animator graph. They are hashed once
    /// here rather than at every call.
    /// </summary>
    private static readonly int _jumpCoeff = Animator.Hash("JumpCoeff");
    private static readonly int _stateNo = Animator.Hash("StateNo");
    private static readonly int _horizontal = Animator.Hash("Horizontal");
    private static readonly int _vertical = Animator.Hash("Vertical");
    private static readonly int _magnitude = Animator.Hash("Magnitude");
    private static readonly int _dirAng = Animator.Hash("DirAng");
    private static readonly int _targetDirMagn = Animator.Hash("TargetDirMagn");
    private static readonly int _standType = Animator.Hash("StandType");
    private static readonly int _estLandTime = Animator.Hash("EstLandTime");
    private static readonly int _upSpeed = Animator.Hash("UpSpeed");
    private static readonly int _toCrouchIdle = Animator.Hash("ToCrouchIdle");
    private static readonly int _toRotate = Animator.Hash("ToRotate");
    private static readonly int _rotAngle = Animator.Hash("RotAngle");
    private static readonly int _weaponNo = Animator.Hash("WeaponNO");
    private static readonly int _takeWeapon = Animator.Hash("TakeWeapon");
    private static readonly int _aiming = Animator.Hash("Aiming");
    private static readonly int _aim = Animator.Hash("Aim");
    private static readonly int _cancelAiming = Animator.Hash("CancelAiming");
    private static readonly int _shootType = Animator.Hash("ShootType");
    private static readonly int _shoot = Animator.Hash("Shoot");
    private static readonly int _reload = Animator.Hash("Reload");
    private static readonly int _insertRound = Animator.Hash("InsertRound");
    private static readonly int _finishReload = Animator.Hash("FinishReload");
    private static readonly int _inspect = Animator.Hash("Inspect");
    private static readonly int _bonusInspect = Animator.Hash("BonusInspect");
    private static readonly int _readyGrenade = Animator.Hash("ReadyGrenade");
    private static readonly int _plant = Animator.Hash("Plant");
    private static readonly int _recoil = Animator.Hash("Recoil");
    private static readonly int _armsOffset = Animator.Hash("ArmsOffset");
    private static readonly int _viewType = Animator.Hash("ViewType");
    /// <summary>
    /// The graph's name for this parameter differs from its use here: GetFootstepPhase reads it as
    /// a float, the phase of the steps.
    /// </summary>
    private static readonly int _footstepPhase = Animator.Hash("IsRU");

    [Field]
    private PlayerMecanimConfig config = null!;

    private readonly LayerStateMessage _layerNow = new();
    private WeaponStates? _states;
    private readonly Action _recordTick;
    private List<Action> _lateActions = [];
    private List<Action> _dueActions = [];
    private MecanimSynchronizer _sync = null!;
    private ObjectOccludee _occludee = null!;
    private IAnimatorListener[] _listeners = [];
    private Animator _animator = null!;
    private SyncMode _mode = SyncMode.NotStated;
    private MecanimSnapshot _snapshot = new();
    private float _localTime;

    public MecanimController() => _recordTick = RecordTick;

    /// <summary>The animator of the player's visible model.</summary>
    public Animator Animator => _animator;

    /// <summary>Whether the animator's states in all frames are recorded for <see cref="TakeHistory"/>.</summary>
    public bool RecordsHistory
    {
        get => _sync.RecordsHistory;
        set => _sync.RecordsHistory = value;
    }

    private bool IsVisible => _occludee.State == OcclusionState.Visible;

    public override void Setup()
    {
        base.Setup();
        _occludee = this.GetRequireComponent<ObjectOccludee>();
        _sync = new MecanimSynchronizer();
        _sync.Init(config);
        _listeners = GetComponents<IAnimatorListener>();
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        // Forgets whether input or snapshots were in control. Until one of them arrives again,
        // LateTick doesn't report a sync and GetLayerState reads the animator itself.
        _mode = SyncMode.NotStated;
    }

    public override void OnArmsBipedSet(BipedMap bipedMap) => Animate(bipedMap, config.ArmsAvatar);

    public override void OnCharacterBipedSet(BipedMap bipedMap) => Animate(bipedMap, config.CharacterAvatar);

    /// <summary>
    /// Only prepares the model. The animator comes into use when OnBipedMapChanged fetches it from
    /// the map, which requires one to be there.
    /// </summary>
    private void Animate(BipedMap bipedMap, Skeleton skeleton)
    {
        var animator = bipedMap.AddComponent<Animator>();
        animator.Skeleton = skeleton;
        animator.Graph = config.AnimatorController;
    }

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        var former = _animator;
        _animator = bipedMap.GetRequireComponent<Animator>();
        _animator.Graph = config.AnimatorController;
        _animator.Enabled = true;
        // The first model has no predecessor, and if the same animator comes back there is nothing
        // to copy. The copy happens after the graph is set, since it writes parameters and a state
        // of that graph.
        if (former != null && former != _animator)
            TakeOverWeapon(former);
        _sync.Bind(_animator);
    }

    /// <summary>Copies the weapon's state from the previous model's animator.</summary>
    private void TakeOverWeapon(Animator former)
    {
        // During a transition the target state counts, so the new model goes straight to where the
        // old one was heading. Without the copy, a change of model in the middle of a reload would
        // lose the reload's progress.
        var state = former.InTransition(WeaponLayer) ? former.GetNextState(WeaponLayer) : former.GetState(WeaponLayer);
        _animator.SetInt(_weaponNo, former.GetInt(_weaponNo));
        _animator.Play(state.Hash, WeaponLayer, state.Time);
        // The weapon may have been taken out in this frame.
        if (former.GetBool(_takeWeapon))
            _animator.SetTrigger(_takeWeapon);
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        ShowViewType();
        // Evaluates with a step of zero, so the pose takes on the new view type at once without
        // the animation moving on.
        _animator.Evaluate(0);
        _sync.RemapEnabled = viewMode == ViewMode.TPS;
    }

    private void ShowViewType() => _animator.SetFloat(_viewType, IsFps ? 0 : 1);

    public override void LateTick()
    {
        // Actions that are added meanwhile wait for the next frame.
        (_lateActions, _dueActions) = (_dueActions, _lateActions);
        foreach (var action in _dueActions)
            action();
        // This list collects new actions after the next swap, so an action left in it would run a
        // second time.
        _dueActions.Clear();
        NotifyEvaluated();
        // Driven states are complete only after the update and the late actions. In the
        // synchronized mode ApplySnapshot has already notified the listeners.
        if (_mode == SyncMode.Driven)
            NotifySynced();
    }

    void IOcclusionHandler.OnVisible()
    {
        _animator.Enabled = true;
        ShowViewType();
    }

    void IOcclusionHandler.OnVisibleLate() { }

    void IOcclusionHandler.OnInvisible() => _animator.Enabled = false;

    public void ApplyInput(MecanimInput input, float deltaTime, float time)
    {
        // The input itself is empty. The recording waits for LateTick because only then has the
        // animator been updated for this frame; recording here would capture the states from
        // before the update.
        AddLateAction(_recordTick);
        _localTime = time;
        _mode = SyncMode.Driven;
    }

    public MecanimSnapshot GetSnapshot()
    {
        _snapshot.Message = _sync.Capture();
        return _snapshot;
    }

    /// <inheritdoc cref="MecanimSynchronizer.TakeHistory"/>
    public LayerStateHistoryMessage TakeHistory() => _sync.TakeHistory();

    public void ApplySnapshot(MecanimSnapshot snapshot)
    {
        _mode = SyncMode.Synchronized;
        _snapshot = snapshot;
        _sync.Apply(snapshot.Message, IsVisible);
        NotifySynced();
    }

    /// <summary>Runs an action once, after the animator has been updated in this frame.</summary>
    public void AddLateAction(Action action) => _lateActions.Add(action);

    private void RecordTick() => _sync.Tick(_localTime);

    private void NotifyEvaluated()
    {
        // Nobody sees the bones of a hidden model, so work on the pose is skipped. NotifySynced
        // has no such check, so listeners hear of the states of hidden players too.
        if (!IsVisible)
            return;
        foreach (var listener in _listeners)
            listener.OnAnimatorEvaluated();
    }

    private void NotifySynced()
    {
        foreach (var listener in _listeners)
            listener.OnAnimatorSynced();
    }

    public void SetJumpCoeff(float value) => _animator.SetFloat(_jumpCoeff, value);

    public void SetStateNo(int value) => _animator.SetInt(_stateNo, value);

    /// <param name="x">To the right.</param>
    /// <param name="y">Forward.</param>
    public void SetMoveInput(float x, float y)
    {
        // The length isn't normalized: full input on both axes, (1, 1), gives a magnitude of about
        // 1.41.
        var input = new Vector2(x, y);
        _animator.SetFloat(_horizontal, x);
        _animator.SetFloat(_vertical, y);
        _animator.SetFloat(_magnitude, input.Length());
        // Maths.Angle gives the angle to straight ahead without a sign, and x supplies the sign,
        // positive to the right. (1, 0) gives 90, (-1, 0) gives -90, and straight back, (0, -1),
        // gives -180, because an x of zero takes the negative sign.
        _animator.SetFloat(_dirAng, Maths.Angle(new Vector3(x, 0, y), Vector3.UnitZ) * (x > 0 ? 1 : -1));
    }

    public void SetTargetDirMagnitude(float value) => _animator.SetFloat(_targetDirMagn, value);

    public void SetStandType(float value) => _animator.SetFloat(_standType, value);

    public void SetEstimatedLandTime(float value) => _animator.SetFloat(_estLandTime, value);

    public void SetUpSpeed(float value) => _animator.SetFloat(_upSpeed, value);

    public void SetCrouchIdle(bool value) => _animator.SetBool(_toCrouchIdle, value);

    /// <param name="angle">How far the player turns on the spot, in degrees.</param>
    public void Rotate(float angle)
    {
        _animator.SetTrigger(_toRotate);
        _animator.SetFloat(_rotAngle, angle);
    }

    public void SetWeaponNumber(int number)
    {
        if (IsVisible)
            _animator.SetInt(_weaponNo, number);
    }

    /// <summary>
    /// Unlike SetWeaponNumber, this also reaches the animator of a hidden player.
    /// </summary>
    public void TakeWeapon(int number)
    {
        _animator.SetInt(_weaponNo, number);
        _animator.SetTrigger(_takeWeapon);
    }

    public void SetAiming(bool value) => _animator.SetBool(_aiming, value);

    public void TriggerAim() => _animator.SetTrigger(_aim);

    public void TriggerCancelAiming() => _animator.SetTrigger(_cancelAiming);

    public void SetShootType(int value) => _animator.SetInt(_shootType, value);

    public void TriggerShoot()
    {
        // OnInvisible has switched the animator off, so a shot triggered now could stay pending
        // and play late, when the player reappears.
        if (!IsVisible)
            return;
        // A trigger stays set until a transition uses it, so one left over from a reload could
        // still fire after this shot.
        _animator.ResetTrigger(_finishReload);
        _animator.SetTrigger(_shoot);
    }

    public void TriggerReload() => _animator.SetTrigger(_reload);

    public void TriggerInsertRound() => _animator.SetTrigger(_insertRound);

    public void TriggerFinishReload() => _animator.SetTrigger(_finishReload);

    public void TriggerInspect() => _animator.SetTrigger(_inspect);

    public void TriggerBonusInspect() => _animator.SetTrigger(_bonusInspect);

    public void TriggerReadyGrenade() => _animator.SetTrigger(_readyGrenade);

    public void TriggerPlant() => _animator.SetTrigger(_plant);

    /// <summary>The character flinches from a hit.</summary>
    /// <param name="shot">The direction of the shot in the world.</param>
    public void Flinch(Vector3 shot)
    {
        if (!IsVisible || IsFps)
            return;
        // Points from the player back towards the shooter, without height. The two products below
        // split it into ahead and right: a shot from the front gives (1, 0), from behind (-1, 0),
        // from the right (0, 1), and from halfway between front and right about (0.71, 0.71).
        var from = -Maths.Normalize(shot with { Y = 0 });
        _animator.Add(config.FlinchAhead, Vector3.Dot(from, CachedTransform.Forward));
        _animator.Add(config.FlinchSide, Vector3.Dot(from, CachedTransform.Right));
    }

    public void SetRecoil(float value) => _animator.SetFloat(_recoil, value);

    public void SetArmsOffset(float value) => _animator.SetFloat(_armsOffset, value);

    /// <summary>Returns the phase of the steps. The left foot lands at 0, the right one at 0.5.</summary>
    public float GetFootstepPhase() => _animator.GetFloat(_footstepPhase);

    /// <param name="weapon">The weapon's name in the animator graph. The same is true of the other methods.</param>
    public bool IsTakingWeapon(string weapon) => ComingState() == StatesOf(weapon).Take;

    /// <summary>
    /// During a transition the target counts, so this is true from the moment the reload begins to
    /// blend in and false as soon as it begins to blend out.
    /// </summary>
    public bool IsReloading(string weapon) => ComingState() == StatesOf(weapon).Reload;

    /// <summary>
    /// During a transition this looks at the state being left, not at the target. While one weapon
    /// replaces another, it stays true for the old one until the transition ends.
    /// </summary>
    public bool IsInWeaponState(string weapon) => StatesOf(weapon).All.Contains(_animator.GetStateHash(WeaponLayer));

    /// <summary>Whether the weapon is being taken out or is not in the player's hands.</summary>
    public bool IsWeaponNotReady(string weapon) =>
        _animator.InTransition(WeaponLayer) && _animator.GetNextStateHash(WeaponLayer) == StatesOf(weapon).Take || !IsInWeaponState(weapon);

    public bool IsWeaponIdle(string weapon) =>
        !_animator.InTransition(WeaponLayer) && _animator.GetStateHash(WeaponLayer) == StatesOf(weapon).Idle;

    /// <summary>
    /// Remembers the last weapon's states, so repeated queries for one weapon need just a string
    /// comparison. Another name goes to the shared table.
    /// </summary>
    private WeaponStates StatesOf(string weapon)
    {
        if (_states == null || _states.Weapon != weapon)
            _states = _statesOf[weapon];
        return _states;
    }

    private int ComingState() =>
        _animator.InTransition(WeaponLayer) ? _animator.GetNextStateHash(WeaponLayer) : _animator.GetStateHash(WeaponLayer);

    /// <summary>Returns the current state of a layer. Only layer, state and time are set, and the object is reused.</summary>
    public LayerStateMessage GetLayerStateNow(int layer)
    {
        var state = _animator.GetState(layer);
        (_layerNow.Layer, _layerNow.StateHash, _layerNow.NormalizedTime, _layerNow.FromSnapshot) = (layer, state.Hash, state.Time, false);
        return _layerNow;
    }

    /// <summary>Returns the state of a layer on the owner's client, or null if it has not been received yet.</summary>
    public LayerStateMessage? GetLayerState(int layer) =>
        _mode == SyncMode.Synchronized ? _sync.GetReceivedLayer(layer) : GetLayerStateNow(layer);

    /// <summary>The animator states of one weapon.</summary>
    private sealed class WeaponStates(string weapon)
    {
        public readonly string Weapon = weapon;
        /// <summary>
        /// The hashes stand for state names in the graph, made of an action and the weapon: for a
        /// weapon called X they are Take_X, Idle_X and Reload_X. A new weapon needs states with
        /// such names, or the queries can't recognize what it is doing.
        /// </summary>
        public readonly int Take = Animator.Hash("Take_" + weapon);
        public readonly int Idle = Animator.Hash("Idle_" + weapon);
        public readonly int Reload = Animator.Hash("Reload_" + weapon);

        /// <summary>The states in which the weapon is in the hands.</summary>
        public readonly int[] All =
        [
            .. new[] { "Idle_", "Reload_", "Shoot_", "Take_", "Plant_", "Hit1_", "Hit2_", "AimingIdle_" }.Select(s =>
                Animator.Hash(s + weapon)
            ),
        ];
    }
}
