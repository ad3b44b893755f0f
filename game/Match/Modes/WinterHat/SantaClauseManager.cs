using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>
/// Manages the hat: who wears it or where it lies. All clients receive the same calls in the same order, even those that join later.
/// </summary>
public sealed class SantaClauseManager : ScenePhotonBehavior<SantaClauseManager>
{
    /// <summary>The name of the hat in the scene and on the radar.</summary>
    public const string SantaClausHatName = "SantaClausHat";

    private const int Nobody = -1;

    /// <summary>How far from a player the hat falls off, in metres.</summary>
    private const float DropDistance = 2;

    /// <summary>How far a hat can roll, in metres.</summary>
    private const float RollDistance = 6;

    private readonly CarrierWatch _watch = new();
    private DroppedSantaClauseHat? _hat;
    private int _carrierViewId = Nobody;

    /// <summary>Where the hat was dropped. Unlike <see cref="HatPosition"/>, it is the same on all clients.</summary>
    private Vector3 _dropPlace;
    private bool _isSpawnRequested;
    private bool _isClaimPending;

    /// <summary>The number of the player who wears it, or -1.</summary>
    public int CarrierId => _carrierViewId == Nobody ? Nobody : GetOwnerId(_carrierViewId);

    /// <summary>When that player took it, in seconds on the room's clock.</summary>
    public double TakenAt { get; private set; }

    /// <summary>Whether the player who wears it is alive and connected. Nobody gets points otherwise.</summary>
    public bool IsSantaInPlay => CarrierWatch.IsInPlay(PhotonView.Find(_carrierViewId));
    public bool IsHatSpawned { get; private set; }
    public SantaClauseManagerSettings Settings { get; private set; } = null!;

    public bool HasSanta => _carrierViewId != Nobody;
    public Vector3 HatPosition => _hat!.Transform.Position;

    public bool IsSanta(PhotonPlayer player) => player.actorID == CarrierId;

    protected override void OnInstantiated(object[]? instantiationData)
    {
        (_isSpawnRequested, IsHatSpawned, _isClaimPending, _carrierViewId) = (false, false, false, Nobody);
        if (_hat != null)
            return;
        Settings = LoadSettings<SantaClauseManagerSettings>();
        _hat = Clone(Settings.HatModel, Transform).AddComponent<DroppedSantaClauseHat>();
        _hat.Init(Settings);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        _hat!.Hide();
    }

    protected override void OnFrame()
    {
        if (_watch.IsLost(_carrierViewId, _dropPlace))
            ReportSantaDied(_watch.Place + Vector3.UnitY, Quaternion.Identity, Vector3.UnitY);
    }

    /// <summary>Places the hat. Only the first call counts.</summary>
    public void SpawnHat(Vector3 position)
    {
        if (_isSpawnRequested || IsHatSpawned)
            return;
        _isSpawnRequested = true;
        GetNetworkView().RPC(nameof(SpawnSantaClauseHatViaServer), PhotonTargets.AllGlobalBuffered, position);
    }

    public bool CanTakeHat(PlayerController player) =>
        IsHatSpawned && !HasSanta && !_isClaimPending && Vector3.Distance(HatPosition, player.Transform.Position) < Settings.TakeDistance;

    public void TryTakeHat(PlayerController player)
    {
        if (HasSanta || _isClaimPending)
            return;
        _isClaimPending = true;
        GetNetworkView().RPC(nameof(TryBeSantaViaServer), PhotonTargets.AllGlobalBuffered, player.ViewId);
    }

    /// <summary>Drops the hat because the player who wore it has died.</summary>
    public void ReportSantaDied(Vector3 position, Quaternion rotation, Vector3 push) =>
        GetNetworkView().RPC(nameof(SantaClauseDiedViaServer), PhotonTargets.AllGlobalBuffered, CarrierId, position, rotation, push);

    [RemoteCall(Caller.Master)]
    private bool SpawnSantaClauseHatViaServer(Vector3 position)
    {
        if (IsHatSpawned)
            return false;
        IsHatSpawned = true;
        Drop(position, Quaternion.Identity, -Vector3.UnitY);
        return true;
    }

    [RemoteCall(Caller.Owner, nameof(viewId))]
    private bool TryBeSantaViaServer(int viewId, PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            _isClaimPending = false;
        // The first player gets the hat.
        if (HasSanta || !info.IsFromNear(_dropPlace, Settings.TakeDistance + RollDistance))
            return false;
        (_carrierViewId, TakenAt) = (viewId, info.timestamp);
        // The player may have died meanwhile. Then the hat stays where it is.
        if (
            IsLocalSender(info)
            && !info.replayed
            && (PlayerManager.Instance.LocalPlayer is not { IsDead: false } own || own.ViewId != viewId)
        )
            ReportSantaDied(HatPosition, _hat!.Transform.Rotation, -Vector3.UnitY);
        _hat!.Hide();
        return true;
    }

    /// <summary>Only the player who wears the hat can drop it, or the master client for them.</summary>
    [RemoteCall(Caller.Anybody)]
    private bool SantaClauseDiedViaServer(int carrierId, Vector3 position, Quaternion rotation, Vector3 direction, PhotonMessageInfo info)
    {
        var isFromCarrier = info.IsFromOwnerOf(_carrierViewId) && info.IsFromNear(position, DropDistance);
        if (carrierId != CarrierId || !isFromCarrier && !info.isFromMaster)
            return false;
        Drop(position, rotation, direction);
        return true;
    }

    private void Drop(Vector3 position, Quaternion rotation, Vector3 direction)
    {
        (_carrierViewId, _dropPlace) = (Nobody, position);
        _hat!.Drop(position, rotation, direction);
    }
}

public sealed class SantaClauseManagerSettings : DataAsset
{
    /// <summary>The position relative to the head.</summary>
    [Field]
    private Vector3 _headOffset;

    /// <summary>In degrees.</summary>
    [Field]
    private Vector3 _headRotation;

    [Field]
    private SceneObject _hatModel = null!;

    /// <summary>Marks the hat on the ground.</summary>
    [Field]
    private ParticleEffect _hatParticleSystem = null!;

    /// <summary>The speed with which it falls off, in metres per second.</summary>
    [Field]
    private float _dropForce = 3;

    /// <summary>In metres.</summary>
    [Field]
    private float _takeDistance = 1.2f;

    public Vector3 HeadOffset => _headOffset;
    public Vector3 HeadRotation => _headRotation;
    public SceneObject HatModel => _hatModel;
    public ParticleEffect HatParticleSystem => _hatParticleSystem;
    public float DropForce => _dropForce;
    public float TakeDistance => _takeDistance;
}

/// <summary>The hat while nobody wears it.</summary>
public sealed class DroppedSantaClauseHat : Component
{
    private const float Radius = 0.2f;

    /// <summary>A hat that moves less than this in a step lies still, in metres.</summary>
    private const float Rest = 0.001f;

    private SantaClauseManagerSettings _settings = null!;
    private Body _body = null!;
    private ObjectOcclusionController _occlusion = null!;
    private ParticleEffect _particles = null!;
    private Vector3 _lastPosition;
    private bool _isWatched;
    private bool _isMoving;

    public void Init(SantaClauseManagerSettings settings)
    {
        _settings = settings;
        (Name, SceneObject.Layer) = (SantaClauseManager.SantaClausHatName, Layers.Grenade);
        AddComponent<SphereCollider>().Radius = Radius;
        _body = AddComponent<Body>();
        (_body.Continuous, _body.AngularDrag) = (true, 4);
        _occlusion = AddComponent<ObjectOcclusionController>();
        _occlusion.Init();
        _particles = Clone(settings.HatParticleSystem, Transform.Parent);
        SceneObject.SetActive(false);
    }

    public void Drop(Vector3 position, Quaternion rotation, Vector3 direction)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        SceneObject.SetActive(true);
        (_body.Velocity, _body.AngularVelocity) = (Maths.Normalize(direction) * _settings.DropForce, Vector3.Zero);
        (_lastPosition, _isMoving) = (default, true);
        _particles.Stop();
        if (_isWatched)
            return;
        _isWatched = true;
        OcclusionControl.Instance.RegisterOccludee(_occlusion);
    }

    protected override void OnPhysicsStep()
    {
        if (!_isMoving)
            return;
        _isMoving = Vector3.Distance(_lastPosition, Transform.Position) >= Rest;
        _lastPosition = Transform.Position;
        if (_isMoving)
            return;
        _particles.Transform.Position = Transform.Position - Vector3.UnitY * (Radius * 0.9f);
        _particles.Play();
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        _particles.Stop();
        if (_isWatched && OcclusionControl.HasInstance)
            OcclusionControl.Instance.UnregisterOccludee(_occlusion);
        _isWatched = false;
    }
}
