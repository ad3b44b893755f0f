using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// One player of the room, on every client, and the only door to him. It owns his two models and leads the <see cref="Controller"/>s
/// beside it through his life: built once, then again and again taken from the pool, brought into the match, and given back.
/// </summary>
[HookOrder(-20)]
public sealed class PlayerController : PhotonBehavior, IOcclusionHandler
{
    public const int MaxHealth = 100;
    private const int MaxArmor = 100;

    /// <summary>Seconds. No mode protects anybody for as long.</summary>
    private const float LongestProtection = 10;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerController));

    [Field]
    private Transform _mainCameraHolder = null!;

    [Field]
    private SceneObject _fpsCameraHolder = null!;

    private readonly Dictionary<Type, Controller> _controllersByType = [];
    private readonly MovementInput _movementInput = new();
    private readonly AimInputMessage _aimInput = new() { kind = AimInputKind.DeltaAngle };
    private readonly MecanimInput _mecanimInput = new();
    private Controller[] _controllers = [];
    private CharacterCapsule _body = null!;
    private SkinnedMeshLodGroup? _activeLodGroup;
    private int? _expectedArmor;

    /// <summary>Their client has said with how much health they begin.</summary>
    private bool _hasLife;
    private bool? _expectedHelmet;

    // ---- who he is ----

    public PhotonView View { get; private set; } = null!;

    /// <summary>None while the object waits in its pool.</summary>
    public PhotonPlayer? Owner { get; private set; }
    public int OwnerActorId { get; private set; } = -1;
    public int ViewId { get; private set; } = -1;
    public bool IsMine => View.isMine;
    public Team Team { get; private set; }
    public ViewMode ViewMode { get; private set; }
    public bool IsSetUp { get; private set; }

    /// <summary>He is in the match.</summary>
    public bool IsInstantiated { get; private set; }

    /// <summary>He is left over from before a reconnection. Nobody gets his weapons.</summary>
    public bool IsReconnectedCopy { get; set; }

    public int Health => Owner!.GetHealth();
    public bool IsDead => Health < 1;
    public int Armor => Owner!.GetArmor();

    /// <summary>As it will be when what was sent has come back.</summary>
    public int ExpectedArmor => _expectedArmor ?? Armor;
    public bool ExpectedHelmet => _expectedHelmet ?? Owner!.HasHelmet();

    // ---- what he consists of ----

    public MovementController Movement { get; private set; } = null!;
    public AimController Aim { get; private set; } = null!;
    public MecanimController Mecanim { get; private set; } = null!;
    public WeaponryController Weaponry { get; private set; } = null!;
    public ArmsAnimationController ArmsAnimation { get; private set; } = null!;
    public NetworkController Network { get; private set; } = null!;
    public PlayerHitController Hit { get; private set; } = null!;
    public ObjectOccludee Occlusion { get; private set; } = null!;
    public BipedMap CharacterBiped { get; private set; } = null!;
    public BipedMap ArmsBiped { get; private set; } = null!;
    public CharacterLodGroup CharacterLodGroup { get; private set; } = null!;
    public ArmsLodGroup ArmsLodGroup { get; private set; } = null!;

    /// <summary>The model that is shown.</summary>
    public BipedMap? ActiveBiped { get; private set; }

    /// <summary>His eyes.</summary>
    public Transform MainCameraHolder => _mainCameraHolder;
    public SceneObject FpsCameraHolder => _fpsCameraHolder;

    /// <summary>The cameras that look through his eyes, if any do.</summary>
    public PlayerMainCamera? MainCamera { get; private set; }
    public PlayerFPSCamera? FpsCamera { get; private set; }

    /// <summary>His model is shown, and he stands in the way.</summary>
    public bool IsBodyEnabled { get; private set; }

    /// <summary>Seconds that he has been steered; snapshots are told by this clock.</summary>
    public float LocalTime { get; private set; }

    /// <summary>When he was last brought up to date, on the engine's clock.</summary>
    public float LastSnapshotTime { get; set; }

    /// <summary>By exactly its own type.</summary>
    public T GetController<T>()
        where T : Controller => (T)_controllersByType[typeof(T)];

    // ---- built once ----

    public void Setup(BipedMap characterBiped, BipedMap armsBiped)
    {
        ArgumentNullException.ThrowIfNull(characterBiped);
        ArgumentNullException.ThrowIfNull(armsBiped);
        IsSetUp = true;
        _controllers = GetComponents<Controller>();
        foreach (var controller in _controllers)
            _controllersByType[controller.GetType()] = controller;
        View = GetNetworkView();
        Movement = this.GetRequireComponent<MovementController>();
        Weaponry = this.GetRequireComponent<WeaponryController>();
        Aim = this.GetRequireComponent<AimController>();
        Mecanim = this.GetRequireComponent<MecanimController>();
        Occlusion = this.GetRequireComponent<ObjectOccludee>();
        ArmsAnimation = this.GetRequireComponent<ArmsAnimationController>();
        Network = this.GetRequireComponent<NetworkController>();
        Hit = this.GetRequireComponent<PlayerHitController>();
        Hit.HitReceived += ShakeCamera;
        _body = this.GetRequireComponent<CharacterCapsule>();
        foreach (var controller in _controllers)
            controller.Setup();
        AttachCharacterBiped(characterBiped);
        AttachArmsBiped(armsBiped);
    }

    public void AttachCharacterBiped(BipedMap biped)
    {
        CharacterBiped = biped;
        biped.Transform.SetParent(Transform, keepWorld: true);
        CharacterLodGroup = biped.GetRequireComponent<CharacterLodGroup>();
        foreach (var controller in _controllers)
            controller.OnCharacterBipedSet(biped);
        PutAside(biped);
    }

    public void AttachArmsBiped(BipedMap biped)
    {
        ArmsBiped = biped;
        biped.Transform.SetParent(Transform, keepWorld: true);
        ArmsLodGroup = biped.GetRequireComponent<ArmsLodGroup>();
        foreach (var controller in _controllers)
            controller.OnArmsBipedSet(biped);
        PutAside(biped);
    }

    private static void PutAside(BipedMap biped)
    {
        PlayerTrash.Instance.Register(biped);
        PlayerTrash.Instance.Stash(biped);
    }

    // ---- how he is shown ----

    public void SwitchToTps()
    {
        if (ViewMode == ViewMode.TPS)
            return;
        SetActiveBiped(CharacterBiped);
        SetViewMode(ViewMode.TPS);
    }

    public void SwitchToFps()
    {
        if (ViewMode == ViewMode.FPS)
            return;
        SetActiveBiped(ArmsBiped);
        SetViewMode(ViewMode.FPS);
    }

    public void SetActiveBiped(BipedMap biped)
    {
        PlayerTrash.Instance.Restore(biped);
        biped.Transform.LocalPosition = Vector3.Zero;
        biped.Transform.LocalRotation = Quaternion.Identity;
        if (ActiveBiped != null && ActiveBiped != biped)
            PlayerTrash.Instance.Stash(ActiveBiped);
        ActiveBiped = biped;
        _activeLodGroup = biped.GetRequireComponent<SkinnedMeshLodGroup>();
        foreach (var controller in _controllers)
            controller.OnBipedMapChanged(biped);
        SetBodyEnabled(IsBodyEnabled);
    }

    public void SetViewMode(ViewMode viewMode)
    {
        ViewMode = viewMode;
        foreach (var controller in _controllers)
            controller.OnViewModeChanged(viewMode);
    }

    public void SetBodyEnabled(bool enabled)
    {
        IsBodyEnabled = enabled;
        Weaponry.SetWeaponsVisible(enabled);
        _activeLodGroup!.SetVisible(enabled);
        Hit.TriggerCollider.Enabled = enabled;
        // The local player needs his body to walk, also while nobody sees it.
        if (Owner is { IsLocal: false })
            _body.Enabled = enabled;
    }

    void IOcclusionHandler.OnVisible()
    {
        if (ActiveBiped == null)
            return;
        PlayerTrash.Instance.Restore(ActiveBiped);
        _activeLodGroup!.SetVisible(IsBodyEnabled);
        Weaponry.SetWeaponsVisible(IsBodyEnabled);
    }

    void IOcclusionHandler.OnVisibleLate() { }

    void IOcclusionHandler.OnInvisible()
    {
        if (ActiveBiped == null)
            return;
        PlayerTrash.Instance.Stash(ActiveBiped);
        Weaponry.SetWeaponsVisible(false);
    }

    // ---- who looks through his eyes ----

    public void AttachMainCamera(Camera mainCamera)
    {
        ArgumentNullException.ThrowIfNull(mainCamera);
        MainCamera = mainCamera.SceneObject.GetOrAdd<PlayerMainCamera>();
        MainCamera.Attach(this, _mainCameraHolder);
    }

    public void AttachFpsCamera(Camera fpsCamera)
    {
        ArgumentNullException.ThrowIfNull(fpsCamera);
        FpsCamera = fpsCamera.SceneObject.GetOrAdd<PlayerFPSCamera>();
        FpsCamera.Attach(this, _fpsCameraHolder.Transform);
    }

    public void DetachCameras()
    {
        if (MainCamera != null)
            MainCamera.Detach();
        if (FpsCamera != null)
            FpsCamera.Detach();
    }

    private void ShakeCamera(NetworkMessage hitData)
    {
        // Explosions shake everybody around them by themselves.
        if (MainCamera != null && !hitData.weaponId.IsGrenade())
            MainCamera.PlayHitShake(hitData.direction);
    }

    /// <summary>The cameras call these when they leave him.</summary>
    public void ClearMainCamera() => MainCamera = null;

    public void ClearFpsCamera() => FpsCamera = null;

    /// <summary>His arms are seen again after something else had taken their place.</summary>
    public void ResumeFpsCamera() => Weaponry.RestoreFpsCamera();

    // ---- a life ----

    /// <summary>He comes from the pool, to fight for this side.</summary>
    public void AssignTeam(Team team)
    {
        Team = team;
        IsBodyEnabled = IsReconnectedCopy = false;
        SwitchToTps();
        foreach (var controller in _controllers)
            controller.OnTeamAssigned(team);
        // Now that nobody resets himself any more, whatever the order of the components.
        Weaponry.TakeKnife();
        SetBodyEnabled(false);
    }

    public override void OnNetworkInstantiate(PhotonMessageInfo info)
    {
        (Owner, ViewId) = (View.owner, View.viewID);
        OwnerActorId = Owner!.actorID;
        if (IsMine)
            PlayerManager.Instance.NotifyLocalCreated(this);
    }

    /// <summary>He is in the match on this client: the local player when the room has confirmed it, others when they are first seen.</summary>
    public void FinishInstantiate()
    {
        SetBodyEnabled(true);
        foreach (var controller in _controllers)
            controller.OnInstantiated();
        if (IsMine)
            PlayerManager.Instance.OnLocalInstantiateEvent(this);
        else
            PlayerManager.Instance.OnRemoteInstantiateEvent(this);
        IsInstantiated = true;
    }

    /// <summary>He goes back to the pool.</summary>
    public void Release()
    {
        try
        {
            if (Owner!.IsLocal)
                PlayerManager.Instance.OnLocalDestroyEvent(this);
            else
                PlayerManager.Instance.OnRemoteDestroyEvent(this, OwnerActorId);
        }
        finally
        {
            DetachCameras();
            _body.Enabled = true;
            foreach (var controller in _controllers)
                controller.OnReleased();
            ViewMode = ViewMode.None;
            if (ActiveBiped != null)
                PlayerTrash.Instance.Stash(ActiveBiped);
            ActiveBiped = null;
            Owner = null;
            (OwnerActorId, ViewId) = (-1, -1);
            IsInstantiated = _hasLife = false;
            (_expectedArmor, _expectedHelmet) = (null, null);
        }
    }

    /// <summary>On his own client; everybody else's copy goes with it.</summary>
    public void DestroyNetworkObject()
    {
        if (IsMine)
            PhotonNetwork.Destroy(SceneObject);
        else
            _log.Error("Can't destroy remote player");
    }

    /// <summary>On his own client, when he has been killed.</summary>
    public void Die()
    {
        if (!IsReconnectedCopy)
            Weaponry.DropAllWeapons();
        DestroyNetworkObject();
    }

    // ---- what is told to everybody ----

    public void SendInstantiate(int health, int armor, bool helmet, bool untouchable, float untouchableDuration)
    {
        if (!IsMine)
            _log.Error("Can't Instantiate remote player");
        else if (!IsDead)
            _log.Error("Can't instantiate player, already instantiated!");
        else
            SendToAll(
                nameof(InstantiateViaServer),
                PhotonTargets.AllBufferedViaServer,
                health,
                armor,
                helmet,
                untouchable,
                untouchableDuration
            );
    }

    public void SendSetArmor(int armor, bool helmet)
    {
        if (!IsMine)
            EngineLog.Error("Can't set armor remote player", this);
        else if (IsDead)
            EngineLog.Error("Can't change armor player, already died!", this);
        else
        {
            (_expectedArmor, _expectedHelmet) = (armor, helmet);
            SendToAll(nameof(SetArmorViaServer), PhotonTargets.AllBufferedViaServer, armor, helmet);
        }
    }

    public void SendCancelUntouchable()
    {
        if (IsMine)
            SendToAll(nameof(CancelUntouchableViaServer), PhotonTargets.AllBufferedViaServer);
        else
            _log.Error("Can't cancel untouchable remote player");
    }

    public void SendDie() => SendToAll(nameof(DieViaServer), PhotonTargets.AllViaServer);

    private void SendToAll(string call, PhotonTargets targets, params object?[] arguments) => View.RPC(call, targets, arguments);

    [RemoteCall]
    private void InstantiateViaServer(
        int health,
        int armor,
        bool helmet,
        bool untouchable,
        float untouchableDuration,
        PhotonMessageInfo info
    )
    {
        // Each body has one life.
        if (!IsFromOwner(info) || _hasLife)
            return;
        _hasLife = true;
        Owner!.SetHealth(health < 0 ? 1 : Math.Min(health, MaxHealth));
        Owner!.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Owner!.SetHelmet(helmet);
        Owner!.SetUntouchable(untouchable);
        Owner!.SetUntouchableDuration(untouchable ? Math.Min(untouchableDuration, LongestProtection) : untouchableDuration);
        Owner!.SetSpawnTime(info.timestamp);
        if (IsMine)
            FinishInstantiate();
        (_expectedArmor, _expectedHelmet) = (null, null);
    }

    [RemoteCall]
    private void SetArmorViaServer(int armor, bool helmet, PhotonMessageInfo info)
    {
        if (!IsFromOwner(info))
            return;
        Owner!.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Owner!.SetHelmet(helmet);
        (_expectedArmor, _expectedHelmet) = (null, null);
    }

    [RemoteCall]
    private void CancelUntouchableViaServer(PhotonMessageInfo info)
    {
        if (IsFromOwner(info))
            Owner!.SetUntouchable(false);
    }

    [RemoteCall]
    private void DieViaServer(PhotonMessageInfo info)
    {
        if (!IsFromOwner(info))
            return;
        var owner = Owner!;
        if (IsMine)
            Die();
        HitManager.Instance.Suicide(owner);
    }

    /// <summary>Nobody decides over another player's life.</summary>
    private bool IsFromOwner(PhotonMessageInfo info) => Owner != null && info.sender == Owner;

    // ---- every frame ----

    protected override void OnFrame()
    {
        foreach (var controller in _controllers)
            controller.Tick();
    }

    protected override void OnLateFrame()
    {
        foreach (var controller in _controllers)
            controller.LateTick();
    }

    /// <summary>The local player does what he is told.</summary>
    public void ApplyInput(PlayerInput input, float deltaTime)
    {
        // Without time there is no speed.
        if (deltaTime <= 0)
            return;
        LocalTime += deltaTime;
        _aimInput.delta = input.Look;
        (_movementInput.horizontal, _movementInput.vertical) = (input.MoveX, input.MoveY);
        (_movementInput.crouch, _movementInput.jump) = (input.Crouch, input.Jump);
        var weaponry = new WeaponryControllerCmd
        {
            switchWeaponId = input.WeaponSlot,
            drop = input.Drop,
            pickUp = input.Pickup,
            weaponCmd = new WeaponControllerCmd
            {
                fire = input.Fire,
                aim = input.Aim,
                reload = input.Reload,
                defuse = input.Action,
                inspect = input.Inspect,
            },
        };
        Aim.ApplyInput(_aimInput, deltaTime, LocalTime);
        Movement.ApplyInput(_movementInput, deltaTime, LocalTime);
        Mecanim.ApplyInput(_mecanimInput, deltaTime, LocalTime);
        Weaponry.ApplyInput(weaponry, deltaTime, LocalTime);
        Hit.LocalTime = LocalTime;
    }

    /// <summary>As others will see him. Good until the next call.</summary>
    public PlayerSnapshot GetSnapshot() =>
        new()
        {
            Time = LocalTime,
            Mecanim = Mecanim.GetSnapshot(),
            Movement = Movement.GetSnapshot(),
            Aim = Aim.GetSnapshot(),
            Weaponry = Weaponry.GetSnapshot(),
        };

    public void ApplySnapshot(PlayerSnapshot snapshot)
    {
        LastSnapshotTime = Time.Now;
        Mecanim.ApplySnapshot(snapshot.Mecanim);
        Aim.ApplySnapshot(snapshot.Aim);
        Movement.ApplySnapshot(snapshot.Movement);
        Weaponry.ApplySnapshot(snapshot.Weaponry);
        PlayerManager.Instance.NotifySnapshotApplied(this, snapshot);
    }
}
