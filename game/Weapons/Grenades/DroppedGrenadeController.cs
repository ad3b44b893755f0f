/*
 * Runs one pooled grenade from throw to explosion. Init prepares it, then each use goes through
 * Bind, Launch, Detonate and Reset. In between, the physics callbacks record in State and
 * LastCollision what has happened to it, and ShouldDetonate turns that and the elapsed time into
 * an answer. It only answers: the caller has to call Detonate itself. The attached components are
 * told of each stage, in the order in which they were added.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

public enum DroppedGrenadeState
{
    /// <summary>
    /// Set by Launch and kept through all bounces until the grenade rests or explodes.
    /// </summary>
    Thrown,
    Stopped,

    /// <summary>The grenade is in its pool.</summary>
    NotStated,
    Detonated,
}

/// <summary>A thrown grenade. It flies, bounces, comes to rest and decides when it explodes.</summary>
public sealed class DroppedGrenadeController : Component
{
    /// <summary>
    /// Being slower than this is not enough to count as stopped. There must also be ground within
    /// GroundProbeLength.
    /// </summary>
    private const float StopSpeed = 2;
    private const float GroundProbeLength = 0.07f;

    /// <summary>The speed of the loudest impact, in metres per second.</summary>
    private const float HardestImpact = 20;
    private const int SpinVariants = 3;

    private static readonly int _throwTrigger = Animator.Hash("Throw");
    private static readonly int _stopTrigger = Animator.Hash("Stop");
    private static readonly int _throwTypeNumber = Animator.Hash("ThrowType");

    /// <summary>
    /// Filled by Init with the components on this object, and by AddComponent with further ones.
    /// </summary>
    private readonly List<IDroppedGrenadeComponent> _components = [];
    private GrenadeSoundParameters _soundParameters = null!;
    private Body _rigidBody = null!;
    private Trail _trail = null!;
    private WeaponLodGroup _lodGroup = null!;
    private Animator _animator = null!;
    private WeaponMaterialController _materials = null!;
    private DroppedGrenadeSounds _sounds = null!;
    /// <summary>
    /// The local time of Bind, from which the fuse runs. ThrownAt uses the room's clock instead and
    /// plays no part in ShouldDetonate.
    /// </summary>
    private float _throwTime;

    public GrenadeParameters Parameters { get; private set; } = null!;
    public DroppedGrenadeState State { get; private set; } = DroppedGrenadeState.NotStated;

    /// <summary>The player who threw it.</summary>
    public PhotonPlayer? Owner { get; private set; }

    /// <summary>The thrower's team at the time of the throw.</summary>
    public Team Team { get; private set; }

    /// <summary>The place and the time on the room's clock of the throw, the same on all clients.</summary>
    public Vector3 ThrownFrom { get; set; }
    public double ThrownAt { get; set; }
    /// <summary>
    /// Null until a contact counts. Reset clears it, or a OneHit grenade from the pool would be
    /// ready to explode as soon as it is thrown again.
    /// </summary>
    public Contact? LastCollision { get; private set; }
    public Transform CachedTransform { get; private set; } = null!;

    /// <summary>
    /// Call this before anything else, because the other methods use the references that it
    /// collects. The animator belongs to the model, while the body and the trail belong to this
    /// object.
    /// </summary>
    public void Init(
        GrenadeParameters parameters,
        GrenadeSoundParameters soundParameters,
        GrenadeEffectParameters effectParameters,
        WeaponLodGroup lodGroup
    )
    {
        ArgumentNullException.ThrowIfNull(parameters);
        ArgumentNullException.ThrowIfNull(soundParameters);
        ArgumentNullException.ThrowIfNull(effectParameters);
        ArgumentNullException.ThrowIfNull(lodGroup);
        (Parameters, _soundParameters, _lodGroup, CachedTransform) = (parameters, soundParameters, lodGroup, Transform);
        _animator = lodGroup.GetRequireComponent<Animator>();
        _rigidBody = this.GetRequireComponent<Body>();
        _trail = this.GetRequireComponent<Trail>();
        (_trail.Colors, _trail.Material) = (effectParameters.TrailGradient, effectParameters.Material);
        lodGroup.GetRequireComponent<WeaponMap>().Init();
        // Hide the pin and the lever, which stay in the thrower's hand.
        for (var i = 0; i < lodGroup.Transform.ChildCount; i++)
            lodGroup.Transform.GetChild(i).SceneObject.SetActive(false);
        lodGroup.SetLayer(WeaponLodGroup.OthersLayer);
        lodGroup.UseCombinedMesh();
        _materials = lodGroup.AddComponent<WeaponMaterialController>();
        _materials.Setup(parameters.Id);
        _sounds = new DroppedGrenadeSounds(soundParameters);
        // Start from an empty list, so that a repeated Init does not register a component twice.
        _components.Clear();
        foreach (var component in GetComponents<IDroppedGrenadeComponent>())
            AddComponent(component);
    }

    /// <summary>
    /// Needs the Parameters from Init. A component added after Bind gets no Bind call until the
    /// next throw.
    /// </summary>
    public void AddComponent(IDroppedGrenadeComponent component)
    {
        component.Init(Parameters);
        _components.Add(component);
    }

    /// <summary>
    /// Prepares the grenade for a new thrower and starts the fuse, so call it right before Launch.
    /// Without an owner the team is None and the trail stays off.
    /// </summary>
    public void Bind(PhotonPlayer? owner)
    {
        Owner = owner;
        Team = owner?.GetTeam() ?? Team.None;
        _throwTime = Time.Now;
        // Only teammates see the trail.
        _trail.Enabled = owner != null && PhotonNetwork.player.GetTeam() == Team;
        _materials.SkinId = InventoryId.None;
        _materials.UpdateMaterial();
        foreach (var component in _components)
            component.Bind(owner, Team);
    }

    /// <param name="position">The position of the thrower's eyes.</param>
    /// <param name="movementSpeed">The thrower's speed in metres per second.</param>
    public void Launch(Vector3 position, Vector3 direction, ThrowType throwType, float movementSpeed)
    {
        var parameters = Parameters.GetThrowParameters(throwType);
        // Undo what OnContactBegin does to a OneHit grenade, which is hidden and disabled when it
        // hits something.
        _lodGroup.SetVisible(true);
        Enabled = true;
        CachedTransform.Position = position + parameters.Offset;
        (_rigidBody.Velocity, _rigidBody.AngularVelocity, _rigidBody.Mass) = (Vector3.Zero, Vector3.Zero, 1);
        // A moving thrower throws harder, up to a limit. With 0.5 per unit of speed, a speed of 4
        // and a limit of 1.5, the product 2 is cut to 1.5.
        var extra = Math.Clamp(parameters.AdditionalForcePerMovementVelocity * movementSpeed, 0, parameters.AdditionalForceLimit);
        // The velocities were zeroed above, so nothing of an earlier flight adds to this force.
        // The length of the direction does not matter, because it is normalized.
        _rigidBody.AddForce(Maths.Normalize(direction) * (parameters.ThrowForce + extra));
        State = DroppedGrenadeState.Thrown;
        _animator.SetTrigger(_throwTrigger);
        _animator.SetInt(_throwTypeNumber, Rand.Range(0, SpinVariants));
        foreach (var component in _components)
            component.OnThrown();
    }

    /// <summary>
    /// Detects when the grenade comes to rest. Speed alone would not do: a grenade thrown straight
    /// up is slow at the top of its path, but the short ray finds no ground there. Once State is
    /// Stopped the first test fails, so the trigger is set once per throw.
    /// </summary>
    protected override void OnPhysicsStep()
    {
        if (State != DroppedGrenadeState.Thrown || _rigidBody.Velocity.Length() >= StopSpeed)
            return;
        if (!Physics.RayCast(CachedTransform.Position, -Vector3.UnitY, out _, GroundProbeLength, Layers.BulletLayerMask))
            return;
        State = DroppedGrenadeState.Stopped;
        _animator.SetTrigger(_stopTrigger);
        _animator.SetInt(_throwTypeNumber, 0);
    }

    protected override void OnContactBegin(Contact contact)
    {
        // For OneHit grenades a contact is a reason to explode, so it matters whose client accepts
        // it. A grenade without an owner counts as not local here.
        var explodesOnTouch = Parameters.DetonationType == DetonationType.OneHit;
        // Only the thrower's client decides whether the grenade has hit a player.
        if (explodesOnTouch && Owner is not { IsLocal: true } && contact.Other.SceneObject.Layer == Layers.GrenadeDynamicCollision)
            return;
        // A contact skipped above never gets here, so it leaves the grenade visible and not ready
        // to explode.
        LastCollision = contact;
        _animator.SetTrigger(_throwTrigger);
        if (explodesOnTouch)
        {
            // The grenade vanishes on impact, even if Detonate is called later. Launch makes it
            // visible again.
            _lodGroup.SetVisible(false);
            Enabled = _trail.Enabled = false;
        }
        if (PlayerMainCamera.HasInstance && PlayerMainCamera.Instance.CanHear(CachedTransform.Position))
            PlayBounce(contact);
    }

    private void PlayBounce(Contact contact)
    {
        // 0 m/s gives 1, and 20 m/s or more gives 0. An impact at 5 m/s gives 1 - 5 / 20 = 0.75.
        var softness = 1 - Math.Min(contact.RelativeVelocity.Length(), HardestImpact) / HardestImpact;
        var surface = SurfaceTypes.Parse(contact.Other.SceneObject.Tag);
        _sounds.PlayBounce(CachedTransform.Position, surface, softness, Owner?.actorID ?? 0);
        if (_soundParameters.IsContiniuosExplosionEffect)
            StartRoutine(_sounds.TrackObstruction());
    }

    /// <summary>
    /// Only reads the state, so it can be asked repeatedly.
    /// </summary>
    public bool ShouldDetonate()
    {
        // The fuse comes first and applies to all types: a grenade that never rests or never hits
        // anything still explodes when its time is up. Types not named below have only this fuse.
        if (Time.Now - _throwTime > Parameters.DetonationDuration)
            return true;
        return Parameters.DetonationType switch
        {
            DetonationType.AfterStoping => State == DroppedGrenadeState.Stopped,
            DetonationType.OneHit => LastCollision != null,
            _ => false,
        };
    }

    /// <param name="position">The common position of the explosion. The grenade on this client may be slightly off.</param>
    public void Detonate(Vector3 position)
    {
        State = DroppedGrenadeState.Detonated;
        // The main camera serves as the listener. The ringing also needs a player whom the camera
        // shows.
        var ear = MainCamera.Instance.CachedTransform.Position;
        _sounds.PlayExplosion(position, Vector3.Distance(position, ear));
        if (PlayerMainCamera.HasInstance && PlayerMainCamera.Instance.HasPlayer)
            _sounds.PlayEarRinging(position, ear);
        foreach (var component in _components)
            component.OnDetonated();
    }

    /// <summary>Returns the grenade to its pool.</summary>
    public void Reset()
    {
        // Leaving Thrown also ends the rest detection in OnPhysicsStep. Owner and Team keep their
        // old values until the next Bind.
        State = DroppedGrenadeState.NotStated;
        _trail.Enabled = false;
        _materials.Release();
        LastCollision = null;
        foreach (var component in _components)
            component.Reset();
    }

    /// <summary>
    /// Stops the ringing in the ears too. Reset does not call this, so sounds can play on after the
    /// grenade has returned to its pool.
    /// </summary>
    public void StopExplosionSound() => _sounds.StopExplosion();
}
