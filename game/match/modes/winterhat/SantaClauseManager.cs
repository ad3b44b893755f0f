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

    private DroppedSantaClauseHat? _hat;
    private bool _isSpawnRequested;
    private bool _isClaimPending;

    /// <summary>The number of the player who wears it, or -1.</summary>
    public int CarrierId { get; private set; } = Nobody;
    public bool IsHatSpawned { get; private set; }
    public SantaClauseManagerSettings Settings { get; private set; } = null!;

    public bool HasSanta => CarrierId != Nobody;
    public Vector3 HatPosition => _hat!.Transform.Position;

    public bool IsSanta(PhotonPlayer player) => player.actorID == CarrierId;

    protected override void OnInstantiated(object[]? instantiationData)
    {
        (_isSpawnRequested, IsHatSpawned, _isClaimPending, CarrierId) = (false, false, false, Nobody);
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

    /// <summary>Places the hat. Only the first call counts.</summary>
    public void SpawnHat(Vector3 position)
    {
        if (_isSpawnRequested || IsHatSpawned)
            return;
        _isSpawnRequested = true;
        GetNetworkView().RPC(nameof(SpawnSantaClauseHatViaServer), PhotonTargets.AllBufferedViaServer, position);
    }

    public bool CanTakeHat(PlayerController player) =>
        IsHatSpawned && !HasSanta && !_isClaimPending && Vector3.Distance(HatPosition, player.Transform.Position) < Settings.TakeDistance;

    public void TryTakeHat(PlayerController player)
    {
        if (HasSanta || _isClaimPending)
            return;
        _isClaimPending = true;
        GetNetworkView().RPC(nameof(TryBeSantaViaServer), PhotonTargets.AllBufferedViaServer, player.ViewId);
    }

    /// <summary>Drops the hat because the player who wore it has died.</summary>
    public void ReportSantaDied(Vector3 position, Quaternion rotation, Vector3 push) =>
        GetNetworkView().RPC(nameof(SantaClauseDiedViaServer), PhotonTargets.AllBufferedViaServer, CarrierId, position, rotation, push);

    [RemoteCall]
    private void SpawnSantaClauseHatViaServer(Vector3 position)
    {
        if (IsHatSpawned)
            return;
        (IsHatSpawned, CarrierId) = (true, Nobody);
        _hat!.Drop(position, Quaternion.Identity, -Vector3.UnitY);
    }

    [RemoteCall]
    private void TryBeSantaViaServer(int viewId, PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            _isClaimPending = false;
        // The first player gets the hat. Players can only take it for themselves.
        if (HasSanta || info.sender is { } sender && sender.actorID != GetOwnerId(viewId))
            return;
        CarrierId = GetOwnerId(viewId);
        _hat!.Hide();
    }

    [RemoteCall]
    private void SantaClauseDiedViaServer(int carrierId, Vector3 position, Quaternion rotation, Vector3 direction)
    {
        if (carrierId != CarrierId)
            return;
        CarrierId = Nobody;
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

    /// <summary>The speed with which it falls off, in metres per second.</summary>
    [Field]
    private float _dropForce = 3;

    /// <summary>In metres.</summary>
    [Field]
    private float _takeDistance = 1.2f;

    public Vector3 HeadOffset => _headOffset;
    public Vector3 HeadRotation => _headRotation;
    public SceneObject HatModel => _hatModel;
    public float DropForce => _dropForce;
    public float TakeDistance => _takeDistance;
}

/// <summary>The hat while nobody wears it.</summary>
public sealed class DroppedSantaClauseHat : Component
{
    private const float Radius = 0.2f;

    private SantaClauseManagerSettings _settings = null!;
    private Body _body = null!;
    private ObjectOcclusionController _occlusion = null!;
    private bool _isWatched;

    public void Init(SantaClauseManagerSettings settings)
    {
        _settings = settings;
        (Name, SceneObject.Layer) = (SantaClauseManager.SantaClausHatName, Layers.Grenade);
        AddComponent<SphereCollider>().Radius = Radius;
        _body = AddComponent<Body>();
        (_body.Continuous, _body.AngularDrag) = (true, 4);
        _occlusion = AddComponent<ObjectOcclusionController>();
        _occlusion.Init();
        SceneObject.SetActive(false);
    }

    public void Drop(Vector3 position, Quaternion rotation, Vector3 direction)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        SceneObject.SetActive(true);
        (_body.Velocity, _body.AngularVelocity) = (Maths.Normalize(direction) * _settings.DropForce, Vector3.Zero);
        if (_isWatched)
            return;
        _isWatched = true;
        OcclusionControl.Instance.RegisterOccludee(_occlusion);
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        if (_isWatched && OcclusionControl.HasInstance)
            OcclusionControl.Instance.UnregisterOccludee(_occlusion);
        _isWatched = false;
    }
}
