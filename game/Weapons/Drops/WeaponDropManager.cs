using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// All dropped weapons of a match. Players ask the room before they drop or take one, and every client handles these messages in the same
/// order. So all clients know the same weapons by the same ids, and if two players want the same one, the first gets it.
/// </summary>
public sealed class WeaponDropManager : ScenePhotonBehavior<WeaponDropManager>
{
    private const int PooledOfEach = 5;
    private const int MostGenerated = 50;
    private const int MostDrops = 200;
    private const int MostDropsOfOnePlayer = 30;

    /// <summary>How far a thrown weapon can lie from where it was dropped, and how far players reach, in metres.</summary>
    private const float TakeDistance = 12;

    /// <summary>Moving a body by this distance wakes it, so that it settles on its new collider.</summary>
    private const float Nudge = 0.00001f;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponDropManager));

    private readonly Dictionary<int, WeaponDropController> _drops = [];

    /// <summary>Who has dropped each weapon that lies on the ground.</summary>
    private readonly Dictionary<int, PhotonPlayer?> _droppers = [];
    private DroppedWeaponPool? _pool;
    private int _nextDropId;

    public event Action<WeaponDropController, WeaponDropMessage>? WeaponDropped;

    /// <summary>Raised when a weapon was taken, with the message with which it had been dropped.</summary>
    public event Action<WeaponTakeRequest, WeaponDropMessage>? WeaponTaken;
    public event Action? DropsCleared;

    /// <summary>The local player's weapons, or null while they are dead.</summary>
    public WeaponryController? Player { get; set; }

    /// <summary>Whether the local player waits for the room's answer to a drop or pickup.</summary>
    public bool IsBusy { get; private set; }
    public IWeaponDropListener? Listener { get; set; }

    /// <summary>Whether the local player can pick up a weapon.</summary>
    public Func<WeaponId, bool> TakeRule { get; set; } = _ => true;

    /// <summary>Whether the local player can drop a weapon.</summary>
    public Func<WeaponId, bool> DropRule { get; set; } = _ => true;

    /// <summary>Whether a call to drop the bomb or to take it counts. All clients must get the same result.</summary>
    public Func<WeaponDropMessage, PhotonMessageInfo, bool>? BombDropRule { get; set; }
    public Func<PhotonMessageInfo, bool>? BombTakeRule { get; set; }

    /// <summary>
    /// Finds the weapon whose marker the local player looks at, among those that the rule allows. A match with markers sets it.
    /// </summary>
    public Func<Predicate<WeaponId>, WeaponDropController?> FindMarked { get; set; } = _ => null;

    /// <summary>A helper object with which weapons compute where a throw starts.</summary>
    public Transform DropHelper { get; private set; } = null!;
    public IReadOnlyCollection<WeaponDropController> Drops => _drops.Values;

    private DroppedWeaponPool Pool => _pool ?? throw new InvalidOperationException("WeaponDropManager not initialized");

    /// <param name="weapons">All weapons that can be dropped in this match.</param>
    public static IEnumerator Spawn(WeaponParameters[] weapons)
    {
        yield return Spawn([.. weapons.Select(weapon => (object)weapon.Id)]);
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        if (_pool != null)
            return;
        Init([.. instantiationData!.Select(id => WeaponResources.LoadParameters((WeaponId)(byte)id))]);
        DropHelper = new SceneObject("WeaponDropHelper").Transform;
        DropHelper.SetParent(Transform, keepWorld: false);
    }

    public void Init(WeaponParameters[] weapons)
    {
        var parameters = ResourceLoader.Load<WeaponDropParameters>("Parameters/WeaponDropParameters");
        _pool = new DroppedWeaponPool(weapons, PooledOfEach, parameters, Transform);
        VideoSettingsManager.Instance.ModelDetailChanged += OnVideoSettingsChanged;
    }

    /// <inheritdoc cref="DroppedWeaponPool.AddComponentToAll"/>
    public void AddComponentToAll<T>()
        where T : Component, IWeaponDropExtension => Pool.AddComponentToAll(typeof(T));

    public override void Deactivate()
    {
        base.Deactivate();
        ClearDrops();
        (WeaponDropped, WeaponTaken, DropsCleared) = (null, null, null);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.ModelDetailChanged -= OnVideoSettingsChanged;
    }

    public void ClearDrops()
    {
        _nextDropId = 0;
        foreach (var drop in _drops.Values)
            Pool.Return(drop);
        _drops.Clear();
        _droppers.Clear();
        IsBusy = false;
        DropsCleared?.Invoke();
    }

    public void RemovePlayer(WeaponryController player)
    {
        if (Player == player)
            Player = null;
    }

    public WeaponDropController GetDrop(int dropId) => _drops[dropId];

    /// <summary>Returns true if the player no longer has the weapon.</summary>
    public bool Drop(WeaponDropMessage drop)
    {
        CheckPlayer();
        if (RefuseWhileBusy() || !DropRule(drop.WeaponId))
            return false;
        IsBusy = true;
        Send(nameof(DropViaServer), drop);
        return true;
    }

    /// <summary>Drops a weapon that the player loses by dying or because another one takes its slot.</summary>
    public void DropImmediately(WeaponDropMessage drop)
    {
        CheckPlayer();
        if (DropRule(drop.WeaponId))
            Send(nameof(DropImmediatelyViaServer), drop);
    }

    public void Take(int dropId)
    {
        CheckPlayer();
        if (RefuseWhileBusy())
            return;
        if (!_drops.TryGetValue(dropId, out var drop) || drop == null)
        {
            _log.Warning($"Dropped weapon {dropId} not found", this);
            return;
        }
        if (!TakeRule(drop.WeaponId))
            return;
        IsBusy = true;
        Send(nameof(TakeViaServer), new WeaponTakeRequest { dropId = dropId, takerViewId = Player!.ViewId });
    }

    /// <summary>Places weapons that belong to nobody.</summary>
    public void Generate(WeaponDropSnapshotMessage drops)
    {
        CheckPlayer();
        Send(nameof(GenerateViaServer), drops);
    }

    private void CheckPlayer()
    {
        _ = Pool;
        if (Player == null)
            throw new InvalidOperationException("Player is not set");
        if (Player.ViewId <= 0)
            throw new InvalidOperationException("ViewId is invalid");
    }

    private bool RefuseWhileBusy()
    {
        if (IsBusy)
            _log.Warning("Drop/Take already in progress!", this);
        return IsBusy;
    }

    private void Send(string call, NetMessage message) => GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, message.ToBytes());

    [RemoteCall(Caller.Anybody)]
    private bool DropViaServer(byte[] data, PhotonMessageInfo info)
    {
        var drop = NetMessage.FromBytes<WeaponDropMessage>(data);
        if (!info.IsFromOwnerOf(drop.DropperViewId))
            return false;
        var hasDropped = TryDrop(drop, info);
        if (!IsOwnPendingCall(drop.DropperViewId))
            return hasDropped;
        if (hasDropped && Player != null && Player.ViewId == drop.DropperViewId)
            Listener?.OnWeaponDropped(Pool.GetParameters(drop.WeaponId));
        IsBusy = false;
        return hasDropped;
    }

    /// <summary>
    /// The message may name another player as the owner, because a player who cannot keep a weapon puts it back as it was.
    /// </summary>
    [RemoteCall(Caller.Anybody)]
    private bool DropImmediatelyViaServer(byte[] data, PhotonMessageInfo info) =>
        TryDrop(NetMessage.FromBytes<WeaponDropMessage>(data), info);

    private bool TryDrop(WeaponDropMessage drop, PhotonMessageInfo info)
    {
        if (drop.WeaponId == WeaponId.Bomb && BombDropRule?.Invoke(drop, info) == false)
            return false;
        ExecuteDrop(drop, info.sender);
        return true;
    }

    [RemoteCall(Caller.Master)]
    private bool GenerateViaServer(byte[] data)
    {
        var drops = NetMessage.FromBytes<WeaponDropSnapshotMessage>(data);
        if (drops.WeaponIds.Length > MostGenerated)
            return false;
        for (var i = 0; i < drops.WeaponIds.Length; i++)
            ExecuteDrop(
                new WeaponDropMessage
                {
                    WeaponId = drops.WeaponIds[i],
                    Position = drops.Positions[i],
                    EulerAngles = drops.Rotations[i],
                    Velocity = drops.Velocities[i],
                    ReserveAmmo = drops.ReserveAmmoList[i],
                    MagazineAmmo = drops.MagazineAmmoList[i],
                }
            );
        return true;
    }

    /// <summary>
    /// Assigns the next number. Call this only while handling a message of the room, so that all clients assign the same numbers.
    /// </summary>
    /// <param name="dropper">Null if the match places the weapon.</param>
    public void ExecuteDrop(WeaponDropMessage message, PhotonPlayer? dropper = null)
    {
        var dropId = _nextDropId++;
        // There is only one bomb.
        if (message.WeaponId == WeaponId.Bomb)
            foreach (var older in _drops.Where(drop => drop.Value.WeaponId == WeaponId.Bomb).ToArray())
                Remove(older.Key);
        // Limit the number, because clients can send this as often as they like. The bomb is never refused.
        var isTooMuch =
            _drops.Count >= MostDrops || dropper != null && _droppers.Values.Count(other => Equals(other, dropper)) >= MostDropsOfOnePlayer;
        if (isTooMuch && message.WeaponId != WeaponId.Bomb)
            return;
        _log.Info($"Executed Drop {dropId} ({message.WeaponId}, owner {GetOwnerId(message.DropperViewId)})");
        var drop = Pool.Take(message.WeaponId);
        drop.Activate(dropId, message.SkinId);
        drop.SceneObject.SetActive(true);
        drop.SetUp(message);
        _drops[dropId] = drop;
        _droppers[dropId] = dropper;
        WeaponDropped?.Invoke(drop, message);
    }

    [RemoteCall(Caller.Anybody)]
    private bool TakeViaServer(byte[] data, PhotonMessageInfo info)
    {
        var take = NetMessage.FromBytes<WeaponTakeRequest>(data);
        if (!info.IsFromOwnerOf(take.takerViewId))
            return false;
        _log.Info($"Execute Take RPC {take.dropId}, owner {GetOwnerId(take.takerViewId)}");
        var isOwn = IsOwnPendingCall(take.takerViewId);
        if (isOwn)
            IsBusy = false;
        // Another player was faster.
        if (!_drops.TryGetValue(take.dropId, out var drop))
        {
            _log.Warning($"Dropped weaponDrop not found {take.dropId}", this);
            return false;
        }
        var message = drop.DropMessage;
        var isAllowed = message.WeaponId != WeaponId.Bomb || BombTakeRule?.Invoke(info) != false;
        if (!isAllowed || !info.IsFromNear(message.Position, TakeDistance))
            return false;
        drop.PlayTakeSound();
        Remove(take.dropId);
        if (isOwn)
            GiveToPlayer(take, message);
        WeaponTaken?.Invoke(take, message);
        return true;
    }

    private void Remove(int dropId)
    {
        _drops.Remove(dropId, out var drop);
        _droppers.Remove(dropId);
        Pool.Return(drop!);
    }

    private void GiveToPlayer(WeaponTakeRequest take, WeaponDropMessage message)
    {
        if (Player == null || Player.ViewId != take.takerViewId)
        {
            _log.Info("ViewId was changed, DropImmediately");
            Send(nameof(DropImmediatelyViaServer), message);
            return;
        }
        var weapon = WeaponManager.Instance.CreateWeapon(message.WeaponId, message.OwnerActorNumber, message.SkinId);
        if (weapon is GunController { Rounds: var rounds })
            (rounds.Magazine, rounds.Reserve) = (message.MagazineAmmo, message.ReserveAmmo);
        Player.AddWeapon(weapon, HowToTake(weapon.Parameters));
        Listener?.OnWeaponTaken(Pool.GetParameters(message.WeaponId));
    }

    private static WeaponSetMode HowToTake(WeaponParameters weapon) =>
        weapon.ForceTakeAfterPickup ? WeaponSetMode.SetAndTake
        : GameSettingsManager.Instance.Settings.SwitchWeaponOnPickup ? WeaponSetMode.SetAndTakeByPriority
        : WeaponSetMode.OnlySet;

    private bool IsOwnPendingCall(int viewId) => IsBusy && GetOwnerId(viewId) == PhotonNetwork.player.actorID;

    private void OnVideoSettingsChanged()
    {
        Pool.ReloadLods();
        foreach (var drop in Pool.GetAllInstances())
            drop.Transform.Position += new Vector3(0, Nudge, 0);
    }
}
