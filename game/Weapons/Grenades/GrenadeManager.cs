using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// All thrown grenades. They fly on every client with its own physics. The first client on which one explodes sends the position, so that
/// it explodes in the same place for everybody. Each client computes the damage to its own player.
/// </summary>
public sealed class GrenadeManager : ScenePhotonBehavior<GrenadeManager>
{
    /// <summary>The height of the point to which the distance is measured, in metres above the feet.</summary>
    private const float BodyMiddle = 0.9f;
    private const float LeastPower = 0.0001f;
    private const float LeastExposure = 0.01f;
    private const float ShortestReturnDelay = 0.01f;

    /// <summary>Nobody can throw more in <see cref="ThrowPeriod"/> seconds.</summary>
    private const int MostThrows = 6;
    private const double ThrowPeriod = 5;

    /// <summary>How far in metres the thrower can have run since the server last knew their position.</summary>
    private const float ThrowDistance = 4;

    /// <summary>In metres per second. No grenade is faster.</summary>
    private const float FastestFlight = 30;

    /// <summary>Seconds by which the clocks of two clients can differ during the flight.</summary>
    private const double ClockTolerance = 0.3;

    private readonly Dictionary<int, DroppedGrenadeController> _activeGrenades = [];

    /// <summary>Grenades that have not exploded on this client yet.</summary>
    private readonly SortedSet<int> _pendingGrenades = [];
    private readonly List<int> _due = [];
    private readonly HashSet<DroppedGrenadeController> _delayedReturns = [];
    private readonly HashSet<IGrenadeDetonationListener> _detonationListeners = [];

    /// <summary>The times of each player's last throws, on the room's clock.</summary>
    private readonly Dictionary<int, Queue<double>> _lastThrows = [];

    /// <summary>The throws of each player that <see cref="UseThrow"/> has not used yet.</summary>
    private readonly Dictionary<int, int> _throws = [];
    private GrenadePool? _pool;
    private int _nextGrenadeNumber;
    private PlayerController? _localPlayer;

    private GrenadePool Pool => _pool ?? throw new InvalidOperationException($"{nameof(GrenadeManager)} not initialized");

    /// <param name="weapons">All weapons of this match.</param>
    public static IEnumerator Spawn(WeaponParameters[] weapons)
    {
        yield return Spawn([.. weapons.OfType<GrenadeParameters>().Select(grenade => (object)grenade.Id)]);
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        if (_pool == null)
            Init([.. instantiationData!.Select(id => (GrenadeParameters)WeaponResources.LoadParameters((WeaponId)(byte)id))]);
    }

    public void Init(GrenadeParameters[] grenades)
    {
        var settings = LoadSettings<GrenadeManagerSettings>();
        _pool = new GrenadePool();
        _pool.Init(settings, grenades, Transform);
        GrenadeParticlesEmitter.Instance.Init(grenades, settings);
        GrenadeEffectEmitter.Instance.Init(grenades);
        _localPlayer = PlayerManager.Instance.LocalPlayer;
        PlayerManager.Instance.LocalPlayerCreated += BindPlayer;
        PlayerManager.Instance.LocalPlayerDestroyed += UnbindPlayer;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!PlayerManager.HasInstance)
            return;
        PlayerManager.Instance.LocalPlayerCreated -= BindPlayer;
        PlayerManager.Instance.LocalPlayerDestroyed -= UnbindPlayer;
    }

    public void BindPlayer(PlayerController player) => _localPlayer = player;

    public void UnbindPlayer(PlayerController player)
    {
        if (_localPlayer == player)
            _localPlayer = null;
    }

    public override void Deactivate()
    {
        base.Deactivate();
        // Smoke still hisses when its grenade is already back in the pool.
        foreach (var grenade in Pool.GetAllInstances())
            grenade.StopExplosionSound();
        foreach (var grenade in _activeGrenades.Values.Concat(_delayedReturns))
            Pool.Return(grenade);
        _delayedReturns.Clear();
        _activeGrenades.Clear();
        _pendingGrenades.Clear();
        _lastThrows.Clear();
        _throws.Clear();
        _nextGrenadeNumber = 0;
        GrenadeParticlesEmitter.Instance.StopAll();
        GrenadeEffectEmitter.Instance.StopAll();
    }

    public void AddDetonationListener(IGrenadeDetonationListener listener) => _detonationListeners.Add(listener);

    public void RemoveDetonationListener(IGrenadeDetonationListener listener) => _detonationListeners.Remove(listener);

    /// <summary>Adds a component to every grenade.</summary>
    public void AddGrenadeComponent(Type component) => Pool.AddComponentType(component);

    /// <param name="position">The position of the thrower's eyes.</param>
    /// <param name="movementSpeed">The thrower's speed in metres per second.</param>
    public void Throw(WeaponId weaponId, Vector3 position, Vector3 direction, float movementSpeed, ThrowType throwType)
    {
        var message = new GrenadeThrowMessage
        {
            weaponId = weaponId,
            position = position,
            direction = direction,
            movementSpeed = movementSpeed,
            throwType = throwType,
        };
        GetNetworkView().RPC(nameof(ThrowGrenadeViaServer), PhotonTargets.AllBufferedViaServer, message.ToBytes());
    }

    [RemoteCall(Caller.Anybody)]
    private bool ThrowGrenadeViaServer(byte[] data, PhotonMessageInfo info)
    {
        var message = NetMessage.FromBytes<GrenadeThrowMessage>(data);
        if (!info.IsFromNear(message.position, ThrowDistance) || IsTooFast(info))
            return false;
        // Counted before anything can fail, so that all clients use the same ids.
        var number = _nextGrenadeNumber++;
        var grenade = Pool.Take(message.weaponId);
        grenade.SceneObject.SetActive(true);
        grenade.Bind(info.sender);
        (grenade.ThrownFrom, grenade.ThrownAt) = (message.position, info.timestamp);
        if (info.sender is { } sender && PlayerManager.Instance.GetPlayerByActorId(sender.actorID) is { } thrower)
            thrower.GetComponent<PlayerGrenadeCollisionController>().IfAlive()?.LetPass();
        grenade.Launch(message.position, message.direction, message.throwType, message.movementSpeed);
        _pendingGrenades.Add(number);
        _activeGrenades[number] = grenade;
        return true;
    }

    private bool IsTooFast(PhotonMessageInfo info)
    {
        var sender = info.sender?.actorID ?? 0;
        if (!_lastThrows.TryGetValue(sender, out var throws))
            _lastThrows[sender] = throws = new();
        while (throws.TryPeek(out var oldest) && info.timestamp - oldest >= ThrowPeriod)
            throws.Dequeue();
        if (throws.Count >= MostThrows)
            return true;
        throws.Enqueue(info.timestamp);
        _throws[sender] = _throws.GetValueOrDefault(sender) + 1;
        return false;
    }

    /// <summary>Uses one of the player's throws for a score. Returns false if there is none left.</summary>
    public bool UseThrow(PhotonPlayer player)
    {
        var throws = _throws.GetValueOrDefault(player.actorID);
        _throws[player.actorID] = Math.Max(0, throws - 1);
        return throws > 0;
    }

    protected override void OnFrame()
    {
        _due.Clear();
        foreach (var number in _pendingGrenades)
            if (_activeGrenades[number].ShouldDetonate())
                _due.Add(number);
        if (_due.Count == 0)
            return;
        _pendingGrenades.ExceptWith(_due);
        var message = new GrenadeDetonationData
        {
            grenadeIds = [.. _due],
            positions = [.. _due.Select(number => _activeGrenades[number].CachedTransform.Position)],
        };
        GetNetworkView().RPC(nameof(DetonateViaServer), PhotonTargets.AllGlobalBuffered, message.ToBytes());
    }

    /// <summary>Every client reports every grenade; the first report counts.</summary>
    [RemoteCall(Caller.Anybody)]
    private bool DetonateViaServer(byte[] data, PhotonMessageInfo info)
    {
        var isFirst = false;
        var message = NetMessage.FromBytes<GrenadeDetonationData>(data);
        for (var i = 0; i < Math.Min(message.grenadeIds!.Length, message.positions!.Length); i++)
        {
            var number = message.grenadeIds[i];
            if (!_activeGrenades.TryGetValue(number, out var grenade) || !CanHaveFlown(grenade, message.positions[i], info.timestamp))
                continue;
            _activeGrenades.Remove(number);
            _pendingGrenades.Remove(number);
            isFirst = true;
            Detonate(grenade, message.positions[i], info);
        }
        return isFirst;
    }

    private static bool CanHaveFlown(DroppedGrenadeController grenade, Vector3 position, double time)
    {
        var seconds = time - grenade.ThrownAt + ClockTolerance;
        var isRipe = grenade.Parameters.DetonationType != DetonationType.ByTimer || seconds >= grenade.Parameters.DetonationDuration;
        return isRipe && Vector3.Distance(grenade.ThrownFrom, position) <= seconds * FastestFlight;
    }

    private void Detonate(DroppedGrenadeController grenade, Vector3 position, PhotonMessageInfo info)
    {
        var kind = grenade.Parameters.Id;
        // Players who join or return later only see the rest of the smoke.
        if (info.HasJustHappened())
        {
            grenade.Detonate(position);
            if (grenade.Parameters.Damage < 1 || DamageLocalPlayer(grenade, position))
                GrenadeEffectEmitter.Instance.Play(kind, position, _localPlayer);
        }
        else
            GrenadeEffectEmitter.Instance.PlayRest(kind, position, (float)(PhotonNetwork.time - info.timestamp));
        GrenadeParticlesEmitter.Instance.Play(kind, position, grenade.LastCollision, info.timestamp);
        var detonation = new GrenadeDetonatedEvent(position, kind, grenade.Owner);
        if (!info.replayed)
            foreach (var listener in _detonationListeners)
                listener.OnGrenadeDetonatedEvent(detonation);
        if (grenade.Parameters.BackToPoolDelay > ShortestReturnDelay)
            StartRoutine(ReturnLater(grenade));
        else
            Pool.Return(grenade);
    }

    private IEnumerator ReturnLater(DroppedGrenadeController grenade)
    {
        _delayedReturns.Add(grenade);
        yield return new WaitSeconds(grenade.Parameters.BackToPoolDelay);
        _delayedReturns.Remove(grenade);
        Pool.Return(grenade);
    }

    /// <summary>Returns true if the player was damaged.</summary>
    private bool DamageLocalPlayer(DroppedGrenadeController grenade, Vector3 position)
    {
        if (_localPlayer == null || _localPlayer.IsDead || IsFriendly(grenade))
            return false;
        var parameters = grenade.Parameters;
        var way = _localPlayer.Transform.Position + new Vector3(0, BodyMiddle, 0) - position;
        if (way.Length() > parameters.DamageRadius)
            return false;
        var exposure = GetExposure(parameters, position);
        if (exposure <= LeastExposure)
            return false;
        var factor = exposure * parameters.DamageCurve.Evaluate(way.Length() / parameters.DamageRadius);
        Hurt(grenade, way, (int)MathF.Round(factor * parameters.Damage));
        return true;
    }

    /// <summary>Players are always hurt by their own grenades.</summary>
    private bool IsFriendly(DroppedGrenadeController grenade) =>
        grenade.Parameters.Id == WeaponId.GrenadeHE && _localPlayer!.Team == grenade.Team && grenade.Owner is not { IsLocal: true };

    /// <summary>How much of the player is exposed: 1 in the open, less behind thin walls, 0 behind thick ones.</summary>
    private float GetExposure(GrenadeParameters parameters, Vector3 position)
    {
        var points = _localPlayer!.Occlusion.GetTestPoints(position);
        var hit = new HitParameters(parameters.PenetrationPower, parameters.ArmorPenetration, 0, parameters.Impulse, new Damage());
        var exposure = 0f;
        foreach (var point in points)
        {
            var power = HitCaster.CastThroughLevel(position, point - position, Vector3.Distance(position, point), hit).Power;
            if (power > LeastPower)
                exposure += power / parameters.PenetrationPower / points.Count;
        }
        return exposure;
    }

    private void Hurt(DroppedGrenadeController grenade, Vector3 way, int damage)
    {
        var hit = new NetworkMessage
        {
            direction = way,
            weaponId = grenade.Parameters.Id,
            hits =
            [
                new BulletHitData
                {
                    point = _localPlayer!.ActiveBiped!.Spine1!.Position,
                    damage = damage,
                    impulse = grenade.Parameters.Impulse,
                    armorPenetration = grenade.Parameters.ArmorPenetration,
                    bone = BipedBone.Spine1,
                },
            ],
        };
        var attacker = PlayerManager.Instance.GetPlayerByActorId(grenade.Owner!.actorID);
        if (attacker != null)
            _localPlayer.Hit.ApplyDamage(hit, attacker.Hit);
        else
            _localPlayer.Hit.SendHit(hit, grenade.Owner, 0, 0);
    }
}
