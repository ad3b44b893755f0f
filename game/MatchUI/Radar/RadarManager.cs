/*
 * Gathers what the clients of a team see and merges it into one RadarSnapshot. Visibility
 * callbacks end in Report, which sends enemies as a complete id list in an event, and weapons and
 * scene objects as single RPCs. Receivers, the sender included, store them per reporter, so own
 * sightings take the same path as those of teammates. GetSnapshot keeps the reports of the local
 * team and turns vanished enemies into last-seen marks. It changes state, so these marks depend on
 * when it is called. Drawers must be registered before the weapons and objects that they describe
 * appear.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>
/// Every client sends which players and objects its player sees, and uses what teammates send. So the radar shows what the whole team
/// sees.
/// </summary>
public sealed class RadarManager : ScenePhotonBehavior<RadarManager>, IOcclusionListener, IHitEventListener, IPlayerListener
{
    /// <summary>The code of the event in which a client sends the players whom it sees.</summary>
    public const byte RadarState = 51;

    private const float SendInterval = 1;

    /// <summary>The time after which a teammate's last message is ignored, in seconds.</summary>
    private const float FreshFor = 0.5f;

    private readonly RaiseEventOptions _toAll = new() { Receivers = ReceiverGroup.All };

    /// <summary>
    /// The key is the player who reported, and the set holds what that player sees. This lets one
    /// reporter be dropped or filtered by team without touching the others.
    /// </summary>
    private readonly Dictionary<PhotonPlayer, HashSet<PhotonPlayer>> _seenEnemiesByReporter = [];
    private readonly Dictionary<PhotonPlayer, HashSet<int>> _spottedWeaponsByReporter = [];
    private readonly Dictionary<PhotonPlayer, HashSet<string>> _spottedObjectsByReporter = [];
    /// <summary>
    /// The enemies seen at the latest GetSnapshot call, with their places at that time. The next
    /// call compares them with the new sightings.
    /// </summary>
    private readonly Dictionary<PhotonPlayer, RadarPlayerMark> _currentMarks = [];
    private readonly Dictionary<int, WeaponDropController> _trackedDrops = [];
    private readonly HashSet<ObjectOccludee> _trackedOccludees = [];
    /// <summary>
    /// The enemies that this client sees itself, as sent by SendState. The ids are short because
    /// OnRadarState accepts only a short array.
    /// </summary>
    private readonly HashSet<short> _visibleEnemyIds = [];
    private readonly List<PhotonPlayer> _outdated = [];
    private readonly RadarSnapshot _snapshot = new();
    private PlayerController? _localPlayer;
    private float _lastSendTime;

    public Dictionary<WeaponId, IRadarWeaponDrawer> WeaponDrawers { get; } = [];
    public Dictionary<string, IRadarObjectDrawer> ObjectDrawers { get; } = [];

    /// <summary>
    /// While the camera shows somebody, that player's team counts, so a spectator's radar follows
    /// the watched player.
    /// </summary>
    private Team LocalTeam => _localPlayer != null ? _localPlayer.Team : PhotonNetwork.player.GetTeam();

    protected override void OnCreated()
    {
        OcclusionControl.Instance.AddListener(this);
        HitManager.Instance.AddListener(this);
        PlayerManager.Instance.AddListener(this);
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        base.OnInstantiated(instantiationData);
        if (WeaponDropManager.IsNetworkReady)
        {
            WeaponDropManager.Instance.WeaponDropped += OnWeaponDropped;
            WeaponDropManager.Instance.WeaponTaken += OnWeaponTaken;
            // Delegates with the same target and method are equal, so the removal in Deactivate
            // finds this handler. That requires the dictionary instance to stay the same.
            WeaponDropManager.Instance.DropsCleared += _trackedDrops.Clear;
        }
        OcclusionControl.Instance.OccludeeAdded += OnOccludeeAdded;
        OcclusionControl.Instance.OccludeeRemoved += OnOccludeeRemoved;
        PhotonNetwork.RegisterEvent(RadarState, OnRadarState);
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        if (WeaponDropManager.IsNetworkReady)
        {
            WeaponDropManager.Instance.WeaponDropped -= OnWeaponDropped;
            WeaponDropManager.Instance.WeaponTaken -= OnWeaponTaken;
            WeaponDropManager.Instance.DropsCleared -= _trackedDrops.Clear;
        }
        StopListening();
        _seenEnemiesByReporter.Clear();
        _spottedWeaponsByReporter.Clear();
        _spottedObjectsByReporter.Clear();
        _currentMarks.Clear();
        _trackedOccludees.Clear();
        _visibleEnemyIds.Clear();
        _snapshot.DeadMarks.Clear();
        _snapshot.LastSeenMarks.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    /// <summary>
    /// Both Deactivate and OnDestroyed call this, so it may run twice. The instance check covers a
    /// scene teardown in which the occlusion control is already gone.
    /// </summary>
    private void StopListening()
    {
        if (OcclusionControl.HasInstance)
        {
            OcclusionControl.Instance.OccludeeAdded -= OnOccludeeAdded;
            OcclusionControl.Instance.OccludeeRemoved -= OnOccludeeRemoved;
        }
        PhotonNetwork.Unregister(RadarState, OnRadarState);
        PhotonNetworkExtension.MessageListeners.Remove(this);
    }

    /// <summary>Called when the camera shows another player or none.</summary>
    public void SetLocalPlayer(PlayerController? player)
    {
        _localPlayer = player;
        _snapshot.LastSeenMarks.Clear();
        // The current marks must go as well, or the next UpdateVisibleEnemies would turn those of
        // the previous view into last-seen marks.
        _currentMarks.Clear();
        _spottedWeaponsByReporter.Clear();
        _spottedObjectsByReporter.Clear();
    }

    public void AddWeaponDrawer(IRadarWeaponDrawer drawer) => WeaponDrawers.Add(drawer.WeaponId, drawer);

    public void AddObjectDrawer(IRadarObjectDrawer drawer) => ObjectDrawers.Add(drawer.ObjectName, drawer);

    void IOcclusionListener.OnOccludeeVisible(ObjectOccludee occludee) => Report(occludee, isVisible: true);

    void IOcclusionListener.OnOccludeeInvisible(ObjectOccludee occludee) => Report(occludee, isVisible: false);

    private void Report(ObjectOccludee occludee, bool isVisible)
    {
        // Spectators send nothing.
        if (_localPlayer == null || !_localPlayer.IsMine || !IsNetworkReady)
            return;
        switch (occludee)
        {
            // A teammate, or a player without an owner, fails this condition and is not reported
            // as an enemy.
            case PlayerOcclusionController { Player: var player } when player.Owner != null && player.Team != _localPlayer.Team:
                ReportPlayer(player, isVisible);
                break;
            case WeaponOcclusionController { DropController: var drop } when WeaponDrawers.ContainsKey(drop.WeaponId):
                if (isVisible)
                    Call(nameof(WeaponSpottedViaServer), drop.DropId, drop.WeaponId, drop.Transform.Position);
                else
                    Call(nameof(WeaponLostViaServer), drop.DropId);
                break;
            case ObjectOcclusionController when ObjectDrawers.ContainsKey(occludee.Name):
                Call(isVisible ? nameof(ObjectSpottedViaServer) : nameof(ObjectLostViaServer), occludee.Name);
                break;
        }
    }

    private void ReportPlayer(PlayerController player, bool isVisible)
    {
        // Losing sight is handled before the death check, so the id of a dead enemy can still be
        // removed. A dead enemy who comes into view changes nothing and sends nothing.
        if (!isVisible)
            _visibleEnemyIds.Remove((short)player.OwnerActorId);
        else if (player.IsDead)
            return;
        else
            _visibleEnemyIds.Add((short)player.OwnerActorId);
        SendState();
    }

    private void Call(string method, params object?[] arguments) => GetNetworkView().RPC(method, PhotonTargets.AllViaServer, arguments);

    private void SendState()
    {
        // Each send restarts the interval. After a change at 10.4 s, OnFrame repeats the list just
        // after 11.4 s unless another change comes first.
        _lastSendTime = Time.Now;
        // The message is unreliable but holds the full list and not the change, so the next one
        // makes up for a lost one.
        PhotonNetwork.RaiseEvent(RadarState, _visibleEnemyIds.ToArray(), reliable: false, _toAll);
    }

    protected override void OnFrame()
    {
        if (Time.Now - _lastSendTime > SendInterval && IsNetworkReady)
            SendState();
    }

    private void OnRadarState(object? content, int senderId)
    {
        // A report can arrive after its sender's death. Accepting it would bring back the entry
        // that Forget has removed.
        if (PhotonPlayer.Find(senderId) is not { } sender || sender.IsDead())
            return;
        if (content is not short[] ids)
            throw new InvalidDataException("Invalid RadarState format");
        var seen = SetOf(_seenEnemiesByReporter, sender);
        // The new list replaces the old one, so an empty array means that the sender sees nobody.
        // Ids without a player or without a body in the scene are skipped.
        seen.Clear();
        foreach (var id in ids)
            if (PhotonPlayer.Find(id) is { } player && PlayerManager.Instance.GetPlayerByActorId(id) != null)
                seen.Add(player);
    }

    /// <summary>
    /// The id is stored even if this client does not track the drop. GetSnapshot asks only for ids
    /// in _trackedDrops, so such an entry has no effect.
    /// </summary>
    [RemoteCall(Caller.Anybody)]
    private void WeaponSpottedViaServer(int dropId, WeaponId weaponId, Vector3 position, PhotonMessageInfo info) =>
        SetOf(_spottedWeaponsByReporter, info.sender!).Add(dropId);

    [RemoteCall(Caller.Anybody)]
    private void WeaponLostViaServer(int dropId, PhotonMessageInfo info) => SetOf(_spottedWeaponsByReporter, info.sender!).Remove(dropId);

    [RemoteCall(Caller.Anybody)]
    private void ObjectSpottedViaServer(string name, PhotonMessageInfo info)
    {
        // Names come from other clients, so only those with a drawer here are stored.
        if (ObjectDrawers.ContainsKey(name))
            SetOf(_spottedObjectsByReporter, info.sender!).Add(name);
    }

    [RemoteCall(Caller.Anybody)]
    private void ObjectLostViaServer(string name, PhotonMessageInfo info) => SetOf(_spottedObjectsByReporter, info.sender!).Remove(name);

    /// <summary>Never sent, and ignored: spotted enemies are part of the state that each client reports.</summary>
    [RemoteCall(Caller.Anybody)]
    private void EnemySpottedViaServer(PhotonPlayer enemy) { }

    [RemoteCall(Caller.Anybody)]
    private void EnemyLostViaServer(PhotonPlayer enemy) { }

    /// <summary>
    /// Returns the reporter's set, or stores a new empty one and returns that, so callers can
    /// change the result directly.
    /// </summary>
    private static HashSet<T> SetOf<T>(Dictionary<PhotonPlayer, HashSet<T>> byReporter, PhotonPlayer reporter) =>
        byReporter.TryGetValue(reporter, out var set) ? set : byReporter[reporter] = [];

    void IHitEventListener.OnHitEvent(HitEvent hit)
    {
        if (!hit.Victim.IsDead())
            return;
        Forget(hit.Victim);
        // The body is already dead, hence mustLive is false. The hit's time is used because
        // GetSnapshot compares death marks with the room's clock. The local player gets no mark.
        if (!hit.Victim.IsLocal && MakeMark(hit.Victim, hit.Time, mustLive: false) is { } mark)
            _snapshot.DeadMarks[hit.Victim] = mark;
    }

    void IHitEventListener.OnSuicideEvent(PhotonPlayer player) => Forget(player);

    void IPlayerListener.OnLocalPlayerInstantiated(PlayerController player) { }

    void IPlayerListener.OnRemotePlayerInstantiated(PlayerController player) { }

    void IPlayerListener.OnLocalPlayerDestroyed(PlayerController player)
    {
        Forget(player.Owner!);
        _visibleEnemyIds.Clear();
    }

    void IPlayerListener.OnRemotePlayerDestroyed(PlayerController player) => Forget(player.Owner!);

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        Forget(otherPlayer);
        // Forget leaves death marks alone because it also runs when a body is destroyed, so the
        // mark of a leaving player is removed separately.
        _snapshot.DeadMarks.Remove(otherPlayer);
    }

    /// <summary>
    /// Erases a player in both roles, as an enemy seen by others and as a reporter. Anything left
    /// in the first role would still count as visible in the next snapshot.
    /// </summary>
    private void Forget(PhotonPlayer player)
    {
        foreach (var seen in _seenEnemiesByReporter.Values)
            seen.Remove(player);
        _seenEnemiesByReporter.Remove(player);
        _spottedWeaponsByReporter.Remove(player);
        _spottedObjectsByReporter.Remove(player);
        _currentMarks.Remove(player);
        _snapshot.LastSeenMarks.Remove(player);
        _visibleEnemyIds.Remove((short)player.actorID);
    }

    private void OnWeaponDropped(WeaponDropController drop, WeaponDropMessage message)
    {
        if (WeaponDrawers.ContainsKey(message.WeaponId))
            _trackedDrops[drop.DropId] = drop;
    }

    private void OnWeaponTaken(WeaponTakeRequest take, WeaponDropMessage message)
    {
        // A taken weapon is cleared for all reporters at once, without waiting for their lost
        // messages.
        foreach (var spotted in _spottedWeaponsByReporter.Values)
            spotted.Remove(take.dropId);
        _trackedDrops.Remove(take.dropId);
    }

    private void OnOccludeeAdded(ObjectOccludee occludee)
    {
        if (ObjectDrawers.ContainsKey(occludee.Name))
            _trackedOccludees.Add(occludee);
    }

    private void OnOccludeeRemoved(ObjectOccludee occludee) => _trackedOccludees.Remove(occludee);

    /// <param name="timeout">How long places where players died or were last seen are shown, in seconds.</param>
    /// <returns>The snapshot. It is reused by the next call.</returns>
    public RadarSnapshot GetSnapshot(float timeout)
    {
        // The enemies are updated before old marks are dropped, so marks that have just become
        // last-seen ones are checked for age too. The two kinds of marks use different clocks and
        // need separate limits.
        var team = LocalTeam;
        FindTeammates(team);
        UpdateVisibleEnemies(team);
        DropOlder(_snapshot.DeadMarks, PhotonNetwork.time - timeout);
        DropOlder(_snapshot.LastSeenMarks, Time.Now - timeout);
        _snapshot.Weapons.Clear();
        foreach (var (dropId, drop) in _trackedDrops)
            _snapshot.Weapons.Add(new(drop.WeaponId, drop.Transform.Position, IsSpotted(_spottedWeaponsByReporter, dropId, team)));
        _snapshot.Objects.Clear();
        foreach (var thing in _trackedOccludees)
            _snapshot.Objects.Add(new(thing.Name, thing.CachedTransform.Position, IsSpotted(_spottedObjectsByReporter, thing.Name, team)));
        return _snapshot;
    }

    /// <summary>
    /// Leaves out the player whom the camera shows. Without one, all living members of the team are
    /// listed.
    /// </summary>
    private void FindTeammates(Team team)
    {
        _snapshot.Teammates.Clear();
        foreach (var player in PhotonNetwork.playerList)
            if (player.GetTeam() == team && !player.IsDead() && (_localPlayer == null || player.actorID != _localPlayer.OwnerActorId))
                _snapshot.Teammates.Add(player);
    }

    /// <summary>
    /// Works in three steps: it merges the valid reports of the team, compares the result with the
    /// marks of the previous call, and then makes new marks. The comparison must come before
    /// _currentMarks is cleared, since the old positions exist only there.
    /// </summary>
    private void UpdateVisibleEnemies(Team team)
    {
        var visible = _snapshot.VisibleEnemies;
        visible.Clear();
        foreach (var (reporter, seen) in _seenEnemiesByReporter)
            if (seen.Count > 0 && reporter.GetTeam() == team && IsReportFresh(reporter))
                foreach (var enemy in seen)
                    visible.Add(enemy);
        // An enemy marked at 10.0 s who is missing from the reports now gets a last-seen mark with
        // that time and place, not the present ones. One who is still visible loses any last-seen
        // mark.
        foreach (var (player, mark) in _currentMarks)
            if (visible.Contains(player))
                _snapshot.LastSeenMarks.Remove(player);
            else
                _snapshot.LastSeenMarks[player] = mark;
        _currentMarks.Clear();
        foreach (var player in visible)
            if (MakeMark(player, Time.Now, mustLive: true) is { } mark)
                _currentMarks[player] = mark;
    }

    /// <summary>
    /// The age is taken from the last snapshot of the reporter's body, not from the radar event, so
    /// a report may be older than the limit while its sender's movement still arrives. Without a
    /// body the report does not count.
    /// </summary>
    private static bool IsReportFresh(PhotonPlayer reporter)
    {
        if (reporter.IsLocal)
            return true;
        var eyes = PlayerManager.Instance.GetPlayerByActorId(reporter.actorID);
        return eyes != null && Time.Now - eyes.LastSnapshotTime <= FreshFor;
    }

    /// <summary>
    /// Returns null if the player has no body in the scene, or a dead one while mustLive is set.
    /// The caller chooses the clock of the time, which must match the limit later passed to
    /// DropOlder.
    /// </summary>
    private static RadarPlayerMark? MakeMark(PhotonPlayer player, double time, bool mustLive)
    {
        var body = PlayerManager.Instance.GetPlayerByActorId(player.actorID);
        return body == null || mustLive && body.IsDead ? null : new RadarPlayerMark(player.GetTeam(), time, body.Transform.Position);
    }

    /// <summary>
    /// One reporter of the team is enough. No age limit applies here, unlike for enemies, because
    /// an entry stays until a lost message or a cleanup removes it.
    /// </summary>
    private static bool IsSpotted<T>(Dictionary<PhotonPlayer, HashSet<T>> byReporter, T thing, Team team)
    {
        foreach (var (reporter, spotted) in byReporter)
            if (spotted.Contains(thing) && reporter.GetTeam() == team)
                return true;
        return false;
    }

    /// <summary>
    /// Collects first and removes afterwards, so the dictionary is not changed while it is
    /// enumerated. A mark exactly at the limit stays: at 100 s with a timeout of 5, one from 95 s
    /// is kept and one from 94.9 s goes.
    /// </summary>
    private void DropOlder(Dictionary<PhotonPlayer, RadarPlayerMark> marks, double time)
    {
        _outdated.Clear();
        foreach (var (player, mark) in marks)
            if (mark.Time < time)
                _outdated.Add(player);
        foreach (var player in _outdated)
            marks.Remove(player);
    }
}
