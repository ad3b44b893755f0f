using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

public enum WeaponHoldState
{
    /// <summary>The weapon is in the player's hands.</summary>
    Primary,

    /// <summary>The player carries the weapon but does not hold it.</summary>
    Secondary,
    NotStated,
}

/// <summary>
/// A weapon that a player carries, on every client. It is created once for the pool and reused. It is attached to the right hand of the
/// player's visible model. Its other functions are the <see cref="Inventory.Controller"/>s next to it.
/// </summary>
[Needs(typeof(WeaponMap), typeof(WeaponLodGroup), typeof(WeaponMaterialController))]
[Needs(typeof(WeaponAnimationEventController), typeof(WeaponAnimationController))]
[Needs(typeof(WeaponStatTrackController), typeof(WeaponStickersController), typeof(WeaponCharmController))]
public abstract class WeaponController : Component
{
    private const float FirstStep = 0.00001f;
    private const float LongestStep = 0.5f;
    private const int WeaponLayer = 1;

    /// <summary>The fraction of the player's speed that a dropped weapon keeps.</summary>
    private const float ThrownShare = 0.3f;
    private const float FallenShare = 0.7f;

    /// <summary>The distance of a dropped weapon from a wall, in metres.</summary>
    private const float WallGap = 0.1f;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponController));

    private readonly Action _applyQueuedAnimation;
    private Inventory.Controller[] _controllers = [];
    private Action? _characterPoseAction;
    private Action? _firstPersonPoseAction;
    private ViewMode _viewMode;
    private bool _isVisible = true;

    protected WeaponController() => _applyQueuedAnimation = ApplyQueuedAnimation;

    public WeaponParameters Parameters { get; private set; } = null!;
    public WeaponAnimationParameters AnimationParameters { get; private set; } = null!;
    public WeaponId WeaponId => Parameters.Id;

    /// <summary>The player's slot for this weapon.</summary>
    public byte Slot { get; private set; }

    /// <summary>The name of the weapon in the animator's states, such as "Idle_AKR".</summary>
    public string AnimationName { get; private set; } = "";
    public byte AnimationWeaponId { get; private set; }

    /// <summary>The number of the player whose weapon it was first. 0 for the default knife and for kits.</summary>
    public int OwnerId { get; private set; }
    public InventoryId SkinId => MaterialController.SkinId;

    public WeaponLodGroup LodGroup { get; private set; } = null!;
    public WeaponMap WeaponMap { get; private set; } = null!;
    public WeaponMaterialController MaterialController { get; private set; } = null!;
    public WeaponAnimationController AnimationController { get; private set; } = null!;
    public WeaponSoundController SoundController { get; private set; } = null!;
    public WeaponStatTrackController StatTrackController { get; private set; } = null!;

    /// <summary>The player who carries it. While it is in the pool, the last one who did.</summary>
    public PlayerController? Player { get; private set; }

    /// <summary>Controls the animator of the player who carries it.</summary>
    public MecanimController Mecanim { get; private set; } = null!;
    public WeaponHoldState HoldState { get; private set; } = WeaponHoldState.NotStated;

    /// <summary>The time on the clock of the player who carries it.</summary>
    public float LocalTime { get; private set; }
    public float DeltaTime { get; private set; }

    /// <summary>The player's last input. It is only set on the player's own client.</summary>
    protected WeaponControllerCmd Input { get; private set; } = new();

    /// <summary>Whether the model is shown.</summary>
    public bool IsVisible => _isVisible;

    /// <summary>Whether it has only just been taken out. It stays hidden until the hand moves.</summary>
    public bool IsJustSwitched { get; private set; }

    public bool IsFps => _viewMode == ViewMode.FPS;
    public bool IsTps => _viewMode == ViewMode.TPS;

    /// <summary>Whether the player can drop it at the moment.</summary>
    public virtual bool CanDrop => true;

    /// <summary>Whether it is dropped when the player dies or takes another weapon.</summary>
    public virtual bool IsDroppable => Parameters.IsDroppable;

    public abstract WeaponType GetWeaponType();

    public virtual AccuracyData CreateAccuracyData() => new();

    /// <summary>Called once, when the weapon is created.</summary>
    public virtual void Setup(WeaponSetup setup)
    {
        ArgumentNullException.ThrowIfNull(setup);
        (Parameters, AnimationParameters) = (setup.Parameters, setup.AnimationParameters);
        var hasOwnAnimation = Parameters.CustomAnimationName.Length == 0;
        AnimationName = hasOwnAnimation ? Parameters.Name : Parameters.CustomAnimationName;
        AnimationWeaponId = (byte)(hasOwnAnimation ? Parameters.Id : Parameters.CustomAnimationWeaponId);
        Slot = WeaponId.GetSlot();
        LodGroup = this.GetRequireComponent<WeaponLodGroup>();
        WeaponMap = this.GetRequireComponent<WeaponMap>();
        WeaponMap.Init();
        _controllers = GetComponents<Inventory.Controller>();
        foreach (var controller in _controllers)
            controller.Initialize(setup);
        SoundController = this.GetRequireComponent<WeaponSoundController>();
        AnimationController = this.GetRequireComponent<WeaponAnimationController>();
        MaterialController = this.GetRequireComponent<WeaponMaterialController>();
        MaterialController.Setup(WeaponId);
        StatTrackController = this.GetRequireComponent<WeaponStatTrackController>();
    }

    /// <summary>Called each time the weapon is taken from the pool.</summary>
    public virtual void Assign(int ownerId, InventoryId skinId)
    {
        OwnerId = ownerId;
        (LocalTime, DeltaTime) = (0, FirstStep);
        foreach (var controller in _controllers)
            controller.Setup(ownerId, skinId);
        MaterialController.SkinId = skinId;
    }

    public virtual void AttachToPlayer(PlayerController player)
    {
        ArgumentNullException.ThrowIfNull(player);
        HoldState = WeaponHoldState.NotStated;
        (Player, Mecanim, LocalTime) = (player, player.Mecanim, player.LocalTime);
        foreach (var controller in _controllers)
            controller.SetPlayer(player);
        SetViewMode(player.ViewMode);
        SetBiped(player.ActiveBiped!);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Called when the player gets another model.</summary>
    public void SetBiped(BipedMap bipedMap)
    {
        foreach (var controller in _controllers)
            controller.SetBipedMap(bipedMap);
        Transform.SetParent(bipedMap.RightHand, keepWorld: false);
    }

    public virtual void SetViewMode(ViewMode viewMode)
    {
        if (viewMode == ViewMode.None)
            throw new ArgumentException("Invalid view mode", nameof(viewMode));
        _viewMode = viewMode;
        WeaponMap.SetLayer(IsFps ? Layers.Fps : Layers.Default);
        LodGroup.SetLayer(IsFps ? WeaponLodGroup.OwnLayer : WeaponLodGroup.OthersLayer);
        foreach (var controller in _controllers)
            Guarded(controller, c => c.SetViewMode(viewMode));
        MaterialController.UpdateMaterial();
    }

    /// <summary>Takes the weapon into the player's hands.</summary>
    public virtual void TakeOut(float time)
    {
        LocalTime = time;
        HoldState = WeaponHoldState.Primary;
        foreach (var controller in _controllers)
            Guarded(controller, static c => c.Take());
        SetVisible(true);
        IsJustSwitched = true;
        // The hands are still in the pose for the previous weapon.
        if (Player!.FpsCamera != null)
            Player.FpsCamera.HideWeaponView();
    }

    /// <summary>Puts the weapon away. The player still carries it.</summary>
    public virtual void PutAway()
    {
        HoldState = WeaponHoldState.Secondary;
        foreach (var controller in _controllers)
            Guarded(controller, static c => c.Holster());
        SetVisible(false);
    }

    /// <summary>Returns the weapon to the pool.</summary>
    public virtual void Release()
    {
        foreach (var controller in _controllers)
            controller.Deactivate();
        MaterialController.Release();
        (_characterPoseAction, _firstPersonPoseAction) = (null, null);
        Player = null;
        HoldState = WeaponHoldState.NotStated;
    }

    /// <summary>Calls a component and logs its exception, so that one broken component does not make the weapon unusable.</summary>
    private static void Guarded(Inventory.Controller controller, Action<Inventory.Controller> call)
    {
        try
        {
            call(controller);
        }
        catch (Exception failure)
        {
            _log.Error(failure, controller);
        }
    }

    /// <summary>Shows or hides the meshes and starts or stops their animation.</summary>
    public void SetVisible(bool visible)
    {
        if (visible == _isVisible)
            return;
        _isVisible = visible;
        AnimationController.SetVisible(visible);
        LodGroup.SetVisible(visible);
    }

    /// <summary>Called when the player is shown or hidden. A weapon that is not in the hands stays hidden.</summary>
    public virtual void SetActive(bool active)
    {
        if (active && HoldState != WeaponHoldState.Primary)
            return;
        SetVisible(active);
        AnimationController.SetAnimating(active);
    }

    /// <summary>Called once a frame for the weapon in hand, after its player has moved.</summary>
    public virtual void UpdateAnimation()
    {
        if (Mecanim.GetLayerState(WeaponLayer) is not { } state)
            return;
        if (state.FromSnapshot && ShouldForceUpdate)
            Mecanim.AddLateAction(_applyQueuedAnimation);
        else
            Play(state, live: !state.FromSnapshot);
        if (!_isVisible || !IsJustSwitched || !Mecanim.IsInWeaponState(AnimationName))
            return;
        IsJustSwitched = false;
        if (Player!.FpsCamera != null)
            Player.FpsCamera.ShowWeaponView();
    }

    public virtual void LateTick() { }

    private bool ShouldForceUpdate => IsFps ? AnimationParameters.ForceUpdate : AnimationParameters.ForceUpdateInTpsView;

    private void ApplyQueuedAnimation() => Play(Mecanim.GetLayerStateNow(WeaponLayer), live: true);

    private void Play(LayerStateMessage state, bool live)
    {
        if (HoldState == WeaponHoldState.Primary)
            AnimationController.Play(state.StateHash, state.NormalizedTime, Player!.Occlusion.IsVisible, DeltaTime, LocalTime, live);
    }

    /// <summary>Runs an action once, after the player's next aiming pose is applied. It replaces an action that is still waiting.</summary>
    protected void RunWhenPosed(Action action)
    {
        if (IsFps)
            _firstPersonPoseAction = action;
        else
            _characterPoseAction = action;
    }

    public void RunCharacterPoseAction() => Run(ref _characterPoseAction);

    public void RunFirstPersonPoseAction() => Run(ref _firstPersonPoseAction);

    private static void Run(ref Action? action)
    {
        var due = action;
        action = null;
        due?.Invoke();
    }

    /// <summary>Handles the player's input. Only called on the player's own client.</summary>
    public virtual void Tick(WeaponControllerCmd input, float deltaTime, float time) =>
        (Input, DeltaTime, LocalTime) = (input, deltaTime, time);

    /// <summary>Creates the state to send to other clients. Called several times a second.</summary>
    public abstract WeaponSnapshot CreateSnapshot();

    /// <summary>Shows the state that was received from the player's client.</summary>
    public virtual void ApplySnapshot(WeaponSnapshot snapshot)
    {
        DeltaTime = LocalTime < FirstStep ? FirstStep : Math.Min(snapshot.time - LocalTime, LongestStep);
        LocalTime = snapshot.time;
    }

    /// <summary>
    /// Moves the starting point out of walls. The hands can reach into a wall, and the weapon would come out on its other side.
    /// </summary>
    private static Vector3 BeforeWalls(Vector3 eye, Vector3 start)
    {
        if (!Physics.LineCast(eye, start, out var wall, Layers.DefaultLayerMask, triggers: false))
            return start;
        return eye + Maths.Normalize(start - eye) * Math.Max(0, wall.Distance - WallGap);
    }

    /// <param name="thrown">Whether a living player throws it away. Otherwise it just falls.</param>
    public virtual WeaponDropMessage CreateDropInfo(bool thrown)
    {
        if (Player == null)
        {
            _log.Error("No Attached PlayerController", this);
            return new();
        }
        var (eyes, pose) = (Player.MainCameraHolder, Parameters.ThrowParameters);
        var (position, rotation) = thrown
            ? (eyes.TransformPoint(pose.ThrowOffset), eyes.Rotation * Maths.Euler(pose.ThrowRotation))
            : (Transform.Position, Transform.Rotation);
        var (velocity, spin) = thrown ? (pose.ThrowVelocity, pose.ThrowAngularVelocity) : (pose.DropVelocity, pose.DropAngularVelocity);
        return new()
        {
            WeaponId = WeaponId,
            SkinId = SkinId,
            OwnerActorNumber = (short)OwnerId,
            DropperViewId = Player.ViewId,
            Position = BeforeWalls(eyes.Position, position),
            EulerAngles = Maths.EulerAngles(rotation),
            Velocity = eyes.TransformDirection(velocity) + Player.Movement.Velocity() * (thrown ? ThrownShare : FallenShare),
            AngularVelocity = eyes.TransformDirection(spin),
        };
    }
}
