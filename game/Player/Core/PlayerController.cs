/*
 * Joins the parts of a player and passes setup, input, snapshots and frame hooks on to its
 * controllers. Setup comes first: it collects the controllers, fills the properties and attaches
 * both models in a stashed state. ApplyInput then advances LocalTime and drives aim, movement,
 * animation and weapons, and GetSnapshot packs the result under that time. On other clients,
 * ApplySnapshot hands the same four parts back to the controllers. The controller array is shared
 * by all these paths, and each loop follows its order.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// One player of the match, on every client. All other code reaches the player through this class. It owns both models and runs the <see
/// cref="Controller"/>s. The object is created once and reused for many lives.
/// </summary>
[HookOrder(-20)]
public sealed partial class PlayerController : PhotonBehavior, IOcclusionHandler
{
    public const int MaxHealth = 100;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerController));

    [Field]
    private Transform _mainCameraHolder = null!;

    [Field]
    private SceneObject _fpsCameraHolder = null!;

    /// <summary>
    /// Setup fills this by runtime type. GetController therefore throws KeyNotFoundException for a
    /// base class or for a controller that the object doesn't have.
    /// </summary>
    private readonly Dictionary<Type, Controller> _controllersByType = [];
    /// <summary>
    /// The input messages are created once and passed again on every step, which saves allocations.
    /// ApplyInput overwrites the movement and aim values, so they describe the current step only.
    /// </summary>
    private readonly MovementInput _movementInput = new();
    private readonly AimInputMessage _aimInput = new() { kind = AimInputKind.DeltaAngle };
    private readonly MecanimInput _mecanimInput = new();
    /// <summary>
    /// Empty until Setup, so frames before that run no controller.
    /// </summary>
    private Controller[] _controllers = [];
    private CharacterCapsule _body = null!;
    /// <summary>
    /// Set together with ActiveBiped by SetActiveBiped. Release clears only ActiveBiped, so test
    /// that one to learn whether a model is shown.
    /// </summary>
    private SkinnedMeshLodGroup? _activeLodGroup;

    public PhotonView View { get; private set; } = null!;

    /// <summary>Null while the object is in the pool.</summary>
    public PhotonPlayer? Owner { get; private set; }
    /// <summary>
    /// Release sets this to -1 only after the destroy event, because PlayerManager still needs the
    /// number to find the remote player.
    /// </summary>
    public int OwnerActorId { get; private set; } = -1;
    public int ViewId { get; private set; } = -1;
    public bool IsMine => View.isMine;
    public Team Team { get; private set; }
    public ViewMode ViewMode { get; private set; }
    public bool IsSetUp { get; private set; }

    /// <summary>The player is in the match.</summary>
    public bool IsInstantiated { get; private set; }

    /// <summary>The object was left behind by a lost connection. Its weapons are not dropped.</summary>
    public bool IsReconnectedCopy { get; set; }

    /// <summary>
    /// Health and armour are stored with the network player, not in this object. Reading them while
    /// Owner is null throws.
    /// </summary>
    public int Health => Owner!.GetHealth();
    /// <summary>
    /// Health of 1 is still alive, 0 is dead.
    /// </summary>
    public bool IsDead => Health < 1;
    public int Armor => Owner!.GetArmor();

    public PlayerLife Life { get; private set; } = null!;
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

    /// <summary>The visible model.</summary>
    public BipedMap? ActiveBiped { get; private set; }

    /// <summary>The position of the player's eyes.</summary>
    public Transform MainCameraHolder => _mainCameraHolder;
    public SceneObject FpsCameraHolder => _fpsCameraHolder;

    /// <summary>Null if no camera shows this player's view.</summary>
    public PlayerMainCamera? MainCamera { get; private set; }
    /// <summary>
    /// Set by AttachFpsCamera, and null again after ClearFpsCamera.
    /// </summary>
    public PlayerFPSCamera? FpsCamera { get; private set; }

    /// <summary>The character is visible and collides.</summary>
    public bool IsBodyEnabled { get; private set; }

    /// <summary>Seconds of input in this life. Snapshots contain this time.</summary>
    public float LocalTime { get; private set; }

    /// <summary>When the last snapshot arrived, on this client's clock.</summary>
    public float LastSnapshotTime { get; set; }

    /// <summary>Finds the controller with exactly this class.</summary>
    public T GetController<T>()
        where T : Controller => (T)_controllersByType[typeof(T)];

    /// <summary>
    /// Must run once per object, before it is assigned to a team. A second run would subscribe
    /// ShakeCamera again, and each hit would shake the camera twice.
    /// </summary>
    public void Setup(BipedMap characterBiped, BipedMap armsBiped)
    {
        ArgumentNullException.ThrowIfNull(characterBiped);
        ArgumentNullException.ThrowIfNull(armsBiped);
        IsSetUp = true;
        _controllers = GetComponents<Controller>();
        foreach (var controller in _controllers)
            _controllersByType[controller.GetType()] = controller;
        View = GetNetworkView();
        Life = this.GetRequireComponent<PlayerLife>();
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
        // Runs after the properties are filled, so a controller can reach the others through this
        // class in its own Setup. The models come later, through OnCharacterBipedSet and
        // OnArmsBipedSet.
        foreach (var controller in _controllers)
            controller.Setup();
        AttachCharacterBiped(characterBiped);
        AttachArmsBiped(armsBiped);
    }

    /// <summary>
    /// Makes the model a child of the player and tells the controllers, but doesn't show it. It
    /// keeps its world position for now, and SetActiveBiped moves it to the player's origin when it
    /// is activated.
    /// </summary>
    public void AttachCharacterBiped(BipedMap biped)
    {
        CharacterBiped = biped;
        biped.Transform.SetParent(Transform, keepWorld: true);
        CharacterLodGroup = biped.GetRequireComponent<CharacterLodGroup>();
        // CharacterLodGroup is already set here, so controllers can use it in the callback.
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

    /// <summary>
    /// Leaves the model registered and stashed, from where SetActiveBiped can restore it.
    /// </summary>
    private static void PutAside(BipedMap biped)
    {
        PlayerTrash.Instance.Register(biped);
        PlayerTrash.Instance.Stash(biped);
    }

    protected override void OnFrame()
    {
        foreach (var controller in _controllers)
            controller.Tick();
    }

    /// <summary>
    /// A separate pass, so every controller has finished its Tick before the first LateTick.
    /// </summary>
    protected override void OnLateFrame()
    {
        foreach (var controller in _controllers)
            controller.LateTick();
    }

    /// <summary>Moves the local player by one input step.</summary>
    public void ApplyInput(PlayerInput input, float deltaTime)
    {
        // Without elapsed time there is no speed.
        if (deltaTime <= 0)
            return;
        // Time advances before the controllers run, so they all get the time at the end of the
        // step. With LocalTime 1.50 and a step of 0.02, each receives 1.52, and a snapshot taken
        // afterwards carries 1.52 as well.
        LocalTime += deltaTime;
        // Look is passed as a change of angle, as the message's kind says, not as an absolute
        // direction.
        _aimInput.delta = input.Look;
        (_movementInput.horizontal, _movementInput.vertical) = (input.MoveX, input.MoveY);
        (_movementInput.crouch, _movementInput.jump) = (input.Crouch, input.Jump);
        // A WeaponSlot of -1 is passed on unchanged and means that no weapon is chosen. The Action
        // button becomes the defuse command.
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
        // Aim goes first, so the view has already turned for this step when movement, animation
        // and weapons are processed.
        Aim.ApplyInput(_aimInput, deltaTime, LocalTime);
        Movement.ApplyInput(_movementInput, deltaTime, LocalTime);
        Mecanim.ApplyInput(_mecanimInput, deltaTime, LocalTime);
        Weaponry.ApplyInput(weaponry, deltaTime, LocalTime);
        // The hit controller takes no input, but it gets the same clock as the other controllers.
        Hit.LocalTime = LocalTime;
    }

    /// <summary>The state that other clients will show. Valid until the next call.</summary>
    public PlayerSnapshot GetSnapshot() =>
        new()
        {
            Time = LocalTime,
            Mecanim = Mecanim.GetSnapshot(),
            Movement = Movement.GetSnapshot(),
            Aim = Aim.GetSnapshot(),
            Weaponry = Weaponry.GetSnapshot(),
        };

    /// <summary>
    /// The counterpart of GetSnapshot. The snapshot's own Time is not copied to LocalTime. It
    /// reaches the subscribers of SnapshotApplied inside the snapshot.
    /// </summary>
    public void ApplySnapshot(PlayerSnapshot snapshot)
    {
        // Arrival is measured on this client's clock, which is not comparable with the sender's
        // snapshot time.
        LastSnapshotTime = Time.Now;
        Mecanim.ApplySnapshot(snapshot.Mecanim);
        Aim.ApplySnapshot(snapshot.Aim);
        Movement.ApplySnapshot(snapshot.Movement);
        Weaponry.ApplySnapshot(snapshot.Weaponry);
        // Comes last, so subscribers find the controllers already updated.
        PlayerManager.Instance.NotifySnapshotApplied(this, snapshot);
    }
}
