/*
 * Runs a player's movement from two sources. ApplyInput cuts an input into short steps; each one
 * ticks the state machine, which leaves the wanted motion in TranslationData, moves the capsule by
 * it and records the position actually reached. ApplySnapshot instead places the player, switches
 * the state and hands received events to the event buffer. States report events through the Raise
 * methods, which tell the listeners and queue the event for GetSnapshot. Setup has to run first,
 * and OnBipedMapChanged must have supplied the model, because states and snapshots use
 * CharacterTransform.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Moves a player: the local one by input through the current movement state, others by snapshots. Movement events reach the other
/// controllers at once, and on other clients when the playback reaches them.
/// </summary>
public sealed class MovementController : Controller, ISyncedController<MovementSnapshot, MovementInput>, IWeaponListener
{
    /// <summary>In seconds. Longer frames are divided into several steps, so that the movement does not depend on the frame rate.</summary>
    private const float LongestStep = 1 / 120f;
    /// <summary>
    /// The weapon rate that gives a speed factor of 1. A rate of 200 gives 200 / 250 = 0.8.
    /// </summary>
    private const float FullRate = 250;
    private const float HeadRoomAbove = 0.05f;

    private const float EyesFollowIn = 0.06f;
    private const float SteepestStairs = 0.7f;
    private const float EventReplayWindow = 0.5f;
    private const int MaxPendingEvents = 10;

    private static readonly Log _log = Log.GetLogger(nameof(MovementController));

    [Field]
    private PlayerTranslationParameters translationParameters = new();

    [Field]
    private bool _neverIdle;

    private readonly TimedEventBuffer<MovementEvent> _events;
    private readonly MovementSnapshot _snapshot = new();
    private IMovementListener[] _listeners = [];
    private MovementStateMachine _stateMachine = null!;
    private ObjectOccludee _occludee = null!;
    /// <summary>
    /// True only while ApplySnapshot changes the state. The state's entry code still runs then,
    /// such as the one in IdleState that raises StoodUp, and Raise drops the event.
    /// </summary>
    private bool _isLed;
    private float _eyeLagSpeed;

    /// <summary>
    /// The buffer gets Tell as its callback, so events it plays back reach the listeners the same
    /// way as local ones.
    /// </summary>
    public MovementController() => _events = new(MaxPendingEvents, EventReplayWindow, Tell);

    public TranslationData TranslationData { get; } = new();
    public PlayerTranslationParameters TranslationParameters => translationParameters;
    public bool NeverIdle => _neverIdle;

    /// <summary>The player's root object. It turns with the view and defines the direction of the movement.</summary>
    public Transform RootTransform { get; private set; } = null!;

    /// <summary>The visible model. Its rotation is the difference between body and view.</summary>
    public Transform CharacterTransform { get; private set; } = null!;
    public CharacterCapsule CharacterBody { get; private set; } = null!;
    public Trigger HeadTrigger { get; private set; } = null!;
    public MecanimController Mecanim { get; private set; } = null!;

    public MovementInput Input { get; private set; } = new();

    /// <summary>The length of the current step in seconds.</summary>
    public float DeltaTime { get; private set; } = 1;
    /// <summary>
    /// The time at the end of the current step. It is also the clock of the states, which return it
    /// from GetTime.
    /// </summary>
    public float LocalTime { get; private set; }

    /// <summary>How far the eyes still have to rise after a step up, in metres. The feet rise at once.</summary>
    public float EyeLag { get; private set; }

    /// <summary>Whether this is the first step with the current input.</summary>
    internal bool IsNewInput { get; private set; }

    /// <summary>The time, in seconds, that the current input covers.</summary>
    internal float InputDeltaTime { get; private set; }
    internal float InputTime { get; private set; }

    public MovementStateId CurrentStateId() => _stateMachine.Current!.Id;

    public Vector3 Velocity() => TranslationData.Velocity();

    public float SpeedDefault() => translationParameters.SpeedDefault;

    /// <summary>Converts a direction relative to the player into one in the world.</summary>
    public Vector3 ToWorld(Vector2 direction) => RootTransform.TransformDirection(new(direction.X, 0, direction.Y));

    /// <summary>Slows the player down for a while.</summary>
    public void SetSlowdown(Curve curve, float strength, float duration) =>
        TranslationData.SetSlowdown(curve, strength, duration, LocalTime);

    public void OnWeaponTaken(WeaponController weapon) => TranslationData.weaponSpeedFactor = weapon.Parameters.MovementRate / FullRate;

    public override void Setup()
    {
        base.Setup();
        RegisterCurves();
        TranslationData.jumpCoeff.target = 0;
        TranslationData.standType.target = 1;
        Mecanim = this.GetRequireComponent<MecanimController>();
        _occludee = this.GetRequireComponent<ObjectOccludee>();
        RootTransform = Transform;
        CharacterBody = this.GetRequireComponent<CharacterCapsule>();
        HeadTrigger = CreateHeadTrigger();
        PlaceHere();
        _listeners = GetComponents<IMovementListener>();
        // Two passes, so that every listener is ready before one hears of standing up. They are
        // called directly and not through Raise, so nothing is queued for other clients. The state
        // machine does not exist yet, so a listener cannot ask for the current state here.
        foreach (var listener in _listeners)
            listener.OnMovementReady();
        foreach (var listener in _listeners)
            listener.OnStoodUp();
        // Comes last because a state takes the reference to CharacterBody when it is constructed,
        // and would keep null if that were not set yet.
        _stateMachine = new MovementStateMachine(this);
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        _events.Clear();
        // Data and position are renewed before the state changes, since states read them on entry.
        // PlaceHere takes the position from the root, so the root must already stand at its new
        // place.
        TranslationData.Reset();
        PlaceHere();
        _stateMachine.Reset();
        _stateMachine.ChangeState(MovementStateId.Walk);
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        HeadTrigger.SceneObject.SetActive(GetNetworkView().isMine);
    }

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        CharacterTransform = bipedMap.Transform;
    }

    private void RegisterCurves()
    {
        var (jump, general) = (translationParameters.jumpParameters, translationParameters.generalCurveTypes);
        CurveRegistry.Register(translationParameters.crouchParameters.standToCrouchCurve);
        CurveRegistry.Register(jump.jumpCurve);
        CurveRegistry.Register(jump.landCurve);
        CurveRegistry.Register(jump.minSpeedCurve);
        CurveRegistry.Register(general.curveLinear01);
        CurveRegistry.Register(general.curveLinear11);
    }

    private Trigger CreateHeadTrigger()
    {
        var room = new SceneObject("CharacterControllerTrigger") { Layer = Layers.CharacterControllerTrigger };
        room.Transform.SetParent(RootTransform, keepWorld: false);
        var capsule = room.AddComponent<CapsuleCollider>();
        // The trigger has the body's height but sits 0.05 higher, so it reaches just above the
        // head. Half the radius keeps it off walls beside the player. The height is read once
        // here; states that duck resize only the body.
        capsule.Height = CharacterBody.Height;
        capsule.Radius = CharacterBody.Radius / 2;
        capsule.Center = CharacterBody.Center + new Vector3(0, HeadRoomAbove, 0);
        capsule.IsTrigger = true;
        return room.AddComponent<Trigger>();
    }

    /// <summary>
    /// With both positions equal, the placement itself does not count as movement.
    /// </summary>
    private void PlaceHere() => TranslationData.position = TranslationData.previousPosition = RootTransform.Position;

    public void ApplyInput(MovementInput input, float deltaTime, float time)
    {
        Input = input;
        (InputDeltaTime, InputTime) = (deltaTime, time);
        // An input of 0.02 s is 2.4 steps long and gives 3 steps of 0.0067 s. The 0.01 absorbs
        // rounding, so that 1/60 s gives 2 steps and not 3; a step can therefore be slightly
        // longer than LongestStep. A length of 0 still gives one step, which avoids a division by
        // zero.
        var steps = Math.Max(1, (int)MathF.Ceiling(deltaTime / LongestStep - 0.01f));
        DeltaTime = deltaTime / steps;
        for (var step = 1; step <= steps; step++)
        {
            IsNewInput = step == 1;
            // Counts back from the end of the input, so the last step falls exactly on time. With
            // time 5 and 3 steps of 0.0067 s the steps are at 4.9867, 4.9933 and 5.
            LocalTime = time - (steps - step) * DeltaTime;
            Move();
            _stateMachine.PostTick();
            // A velocity from a snapshot counts only until the player has made a step of their
            // own.
            TranslationData.useSnapshotVelocity = false;
        }
        EyeLag = Maths.SmoothDamp(EyeLag, 0, ref _eyeLagSpeed, EyesFollowIn);
        Animate();
    }

    private void Move()
    {
        var data = TranslationData;
        data.input = new(Input.horizontal, Input.vertical);
        // Keeps diagonal input from being faster: (1, 1) becomes about (0.71, 0.71). Shorter input
        // keeps its length.
        if (data.input.LengthSquared() > 1)
            data.input = Vector2.Normalize(data.input);
        _stateMachine.Tick();
        var wasGrounded = CharacterBody.IsGrounded;
        CharacterBody.Move(data.motion);
        data.deltaTime = DeltaTime;
        // Must come before the new position is stored, or the step would show no displacement. The
        // new position is read back from the root because obstacles can shorten the motion.
        data.previousPosition = data.position;
        data.position = RootTransform.Position;
        data.previousMotion = data.motion;
        // On slopes and stairs the eyes rise with the feet. Anything steeper is a single step up.
        var moved = data.Displacement();
        // A rise of 0.2 over 0.1 forward exceeds 0.07 and moves EyeLag by -0.2, so a step up gives
        // a negative value and a step down a positive one. The clamp limits what several quick
        // steps can add up to.
        if (wasGrounded && CharacterBody.IsGrounded && Math.Abs(moved.Y) > SteepestStairs * MathUtils.ToXZ(moved).Length())
            EyeLag = Math.Clamp(EyeLag - moved.Y, -CharacterBody.StepHeight, CharacterBody.StepHeight);
    }

    /// <summary>Updates the animation.</summary>
    internal void Animate()
    {
        var data = TranslationData;
        Mecanim.SetMoveInput(data.animatorDirection.X, data.animatorDirection.Y);
        Mecanim.SetJumpCoeff(data.jumpCoeff.target);
        Mecanim.SetStandType(data.standType.target);
        Mecanim.SetTargetDirMagnitude(data.targetDirMagnitude);
        Mecanim.SetStateNo((int)CurrentStateId());
    }

    public MovementSnapshot GetSnapshot()
    {
        // Each call fills and returns the same object, so a caller must be done with it before the
        // next call.
        _snapshot.Position = TranslationData.position;
        _snapshot.Rotation = CharacterTransform.LocalEulerAngles;
        _snapshot.Velocity = TranslationData.Velocity();
        _snapshot.StateEvents = _events.TakeOutgoing();
        _snapshot.StateId = CurrentStateId();
        _snapshot.StateStartTime = _stateMachine.Current!.EnterTime;
        return _snapshot;
    }

    public void ApplySnapshot(MovementSnapshot snapshot)
    {
        // One NaN or infinite component makes the squared length non-finite, and so does a value
        // too large to square. The snapshot is then dropped whole, including its events.
        if (!float.IsFinite(snapshot.Position.LengthSquared()))
        {
            _log.Error("SetSnapshot position is NaN");
            return;
        }
        if (!_occludee.OcclusionEnabled || _occludee.IsVisible)
            CharacterTransform.LocalEulerAngles = snapshot.Rotation;
        RootTransform.Position = snapshot.Position;
        PlaceHere();
        TranslationData.snapshotVelocity = snapshot.Velocity;
        TranslationData.useSnapshotVelocity = true;
        _isLed = true;
        _stateMachine.ChangeState(snapshot.StateId);
        _isLed = false;
        _stateMachine.Current!.EnterTime = snapshot.StateStartTime;
        // On other clients the animator handles the rest of the state by itself.
        Mecanim.SetStateNo((int)snapshot.StateId);
        // The events come last, so listeners find the new position and state in place when they
        // are told.
        _events.Receive(snapshot.StateEvents);
        _events.Advance(snapshot.Time);
    }

    public void RaiseCrouched() => Raise(MovementEventKind.Crouched);

    public void RaiseJumped() => Raise(MovementEventKind.Jumped);

    public void RaiseStoodUp() => Raise(MovementEventKind.StoodUp);

    /// <param name="value">The duration of the fall in seconds.</param>
    public void RaiseLanded(float value)
    {
        Raise(MovementEventKind.Landed, value);
        var jump = translationParameters.jumpParameters;
        if (!PlayerPhysicsSettings.SkipLandingDelay)
            SetSlowdown(jump.LandDelayCurve, jump.LandDelayMultCurve.Evaluate(value), jump.LandDelayDurationCurve.Evaluate(value));
    }

    private void Raise(MovementEventKind kind, float value = 0)
    {
        // The player's own client has sent these events.
        if (_isLed)
            return;
        var happened = new MovementEvent
        {
            kind = (byte)kind,
            time = LocalTime,
            payload = { value = value },
        };
        Tell(happened);
        _events.Add(happened);
    }

    private void Tell(MovementEvent happened)
    {
        // A kind without a case, such as an unknown byte from the network, is ignored.
        foreach (var listener in _listeners)
            switch ((MovementEventKind)happened.kind)
            {
                case MovementEventKind.Crouched:
                    listener.OnCrouched();
                    break;
                case MovementEventKind.Jumped:
                    listener.OnJumped();
                    break;
                case MovementEventKind.Landed:
                    listener.OnLanded(happened.payload.value);
                    break;
                case MovementEventKind.StoodUp:
                    listener.OnStoodUp();
                    break;
            }
    }
}
