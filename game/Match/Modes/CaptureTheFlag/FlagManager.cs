/*
 * Keeps the state, object and place of both flags. OnFrame measures the local player's distance to
 * them and sends proposals; the methods ending in ViaServer check a proposal against the current
 * state and apply it or return false. InitSpawnViaServer brings the flags into play, and the
 * events report accepted pickups, captures and returns. The checks must use values that are equal
 * on all clients, or their states would drift apart.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>
/// Manages both flags. A client only proposes its own player's actions. The room sends each proposal to all clients in the same order, and
/// the first valid one counts.
/// </summary>
public sealed class FlagManager : ScenePhotonBehavior<FlagManager>
{
    private readonly Flag _ct = new();
    private readonly Flag _tr = new();
    /// <summary>
    /// Each pending flag is set when a proposal is sent and cleared when this client's own call
    /// comes back. Without it, OnFrame would repeat the proposal every frame while the player
    /// stands near the flag.
    /// </summary>
    private bool _isCapturePending;
    private bool _isPickupPending;
    private bool _isReturnPending;

    /// <summary>The flag's team, and the player who did it. Not raised for events from before the local player joined.</summary>
    public event Action<Team, PhotonPlayer>? FlagCaptured;
    public event Action<Team, PhotonPlayer>? FlagPickedUp;
    public event Action<Team, PhotonPlayer>? FlagReturned;

    public FlagParameters Parameters { get; private set; } = null!;
    public CarriedFlagPool CarriedFlagPool { get; private set; } = null!;
    public FlagMusicPlayer Music { get; private set; } = null!;

    /// <summary>The local player. Null while they are dead.</summary>
    public PlayerFlagController? LocalCarrier { get; set; }

    private sealed class Flag
    {
        public FlagState State = new();
        public DroppedFlagController Object = null!;
        public FlagSpawnPoint Base = null!;

        /// <summary>Where it was placed or dropped. Unlike the object's position, it is the same on all clients.</summary>
        public Vector3 Place;
        public readonly CarrierWatch Watch = new();
    }

    /// <summary>
    /// Any team other than Ct gets the Tr flag.
    /// </summary>
    private Flag this[Team team] => team == Team.Ct ? _ct : _tr;

    public FlagState GetFlagState(Team team) => this[team].State;

    /// <summary>Returns the position of a flag. For a carried flag, it is where the flag was taken.</summary>
    public Vector3 GetFlagPosition(Team team) => this[team].Object.FlagTransform.Position;

    public Vector3 GetBase(Team team) => this[team].Base.Transform.Position;

    /// <summary>
    /// Players carry the flag of the other team, so the lookup uses the opposite of their own.
    /// </summary>
    public bool IsCarryingEnemyFlag(PlayerFlagController player) =>
        GetFlagState(TeamUtils.GetOpposite(player.Team)).CarrierViewId == player.ViewId;

    /// <summary>
    /// The comparison matters when a new player object has already registered: a late call for the
    /// old one must not clear it.
    /// </summary>
    public void ForgetLocalCarrier(PlayerFlagController player)
    {
        if (LocalCarrier == player)
            LocalCarrier = null;
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        base.OnInstantiated(instantiationData);
        // A repeated instantiation keeps the settings, bases and flag objects, which Deactivate
        // only hides and resets.
        if (Parameters != null)
            return;
        Parameters = LoadSettings<FlagParameters>();
        var bases = Scenes.FindAll<FlagSpawnPoint>();
        CarriedFlagPool = new CarriedFlagPool(Transform, Parameters);
        foreach (var team in (ReadOnlySpan<Team>)[Team.Tr, Team.Ct])
        {
            // A level that lacks a base for either team fails here, before the match can use the
            // flag.
            this[team].Base =
                Array.Find(bases, point => point.Team == team)
                ?? throw new InvalidOperationException($"The level has no base for the flag of {team}.");
            this[team].Object = CreateDroppedFlag(team);
        }
        Music = new FlagMusicPlayer(Parameters.FlagMusicEvent);
    }

    private DroppedFlagController CreateDroppedFlag(Team team)
    {
        var flag = Clone(Parameters.GetDroppedFlag(team), Transform).AddComponent<DroppedFlagController>();
        flag.Init(team);
        return flag;
    }

    public override void Deactivate()
    {
        base.Deactivate();
        foreach (var flag in (ReadOnlySpan<Flag>)[_ct, _tr])
        {
            flag.Object.Hide();
            flag.State = new FlagState();
        }
        // An answer that no longer arrives would leave its flag set and block that kind of
        // proposal after the next start.
        _isCapturePending = _isPickupPending = _isReturnPending = false;
        Music.Pause();
    }

    protected override void OnFrame()
    {
        // Runs before the null check, so this client also reports lost carriers while its own
        // player is dead.
        DropForLostCarrier(Team.Ct);
        DropForLostCarrier(Team.Tr);
        if (LocalCarrier == null)
            return;
        var (own, enemy) = (LocalCarrier.Team, TeamUtils.GetOpposite(LocalCarrier.Team));
        if (IsCarryingEnemyFlag(LocalCarrier))
        {
            // A capture needs the player's own flag at home, and the distance is measured to that
            // flag.
            if (GetFlagState(own).Status == FlagStatus.AtBase && IsNear(own, Parameters.CaptureDistance))
                Propose(ref _isCapturePending, nameof(CaptureTheFlagViaServer), LocalCarrier.ViewId, enemy);
        }
        else if (GetFlagState(enemy).CanBePickedUp() && IsNear(enemy, Parameters.PickupDistance))
            Propose(ref _isPickupPending, nameof(PickupFlagViaServer), enemy, LocalCarrier.ViewId, GetFlagPosition(enemy));
        // Stands outside the branches above, so a player who carries the enemy's flag can still
        // return their own.
        if (GetFlagState(own).Status == FlagStatus.Dropped && IsNear(own, Parameters.PickupDistance))
            Propose(ref _isReturnPending, nameof(ReturnFlagViaServer), own);
    }

    private void DropForLostCarrier(Team flagTeam)
    {
        var flag = this[flagTeam];
        // Every client with this object may report the loss. Drop decides which report counts.
        if (flag.Watch.IsLost(flag.State.CarrierViewId, flag.Place))
            SendThrow(flag.State.CarrierViewId, flagTeam, flag.Watch.Place);
    }

    private bool IsNear(Team team, float distance) =>
        Vector3.Distance(GetFlagPosition(team), LocalCarrier!.CachedTransform.Position) < distance;

    /// <summary>Sends a proposal. The next one of the same kind can only be sent after the answer.</summary>
    private void Propose(ref bool isPending, string call, params object?[] arguments)
    {
        if (isPending)
            return;
        // Set before sending. If the answer ran during Send, setting it afterwards would leave it
        // on for good.
        isPending = true;
        Send(call, arguments);
    }

    /// <summary>
    /// Bypasses Propose and has no pending flag, so repeated reports can be sent and are left to
    /// Drop.
    /// </summary>
    public void SendThrow(int viewId, Team flagTeam, Vector3 position) => Send(nameof(ThrowFlagViaServer), viewId, flagTeam, position);

    /// <summary>Places the flags at the beginning of the match.</summary>
    public void SendInitSpawn() => Send(nameof(InitSpawnViaServer));

    private void Send(string call, params object?[] arguments) => GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments);

    [RemoteCall(Caller.Master)]
    private void InitSpawnViaServer()
    {
        // Works from any state, so a flag that is still carried or dropped also goes home.
        ResetFlagToBase(Team.Ct);
        ResetFlagToBase(Team.Tr);
    }

    [RemoteCall(Caller.Owner, nameof(viewId))]
    private bool PickupFlagViaServer(Team flagTeam, int viewId, Vector3 position, PhotonMessageInfo info)
    {
        var isOwn = IsLocalSender(info);
        // Cleared before the checks, because a rejection is an answer too. Otherwise one refused
        // pickup would block all later ones.
        if (isOwn)
            _isPickupPending = false;
        var flag = this[flagTeam];
        // The sender must be a living opponent of the flag's team. The distance is taken to Place,
        // since the falling object may rest elsewhere on another client and lead to a different
        // verdict.
        if (!flag.State.CanBePickedUp() || !IsFromThere(TeamUtils.GetOpposite(flagTeam), flag.Place, Parameters.PickupDistance, info))
            return false;
        flag.Object.HideOnPickup();
        flag.State.SetCarried(viewId);
        // The player may have died meanwhile. Then the flag returns to its previous position.
        if (isOwn && !info.replayed && (LocalCarrier == null || LocalCarrier.ViewId != viewId))
            Send(nameof(ThrowFlagImmediatelyViaServer), viewId, flagTeam, position);
        Tell(FlagPickedUp, flagTeam, info);
        return true;
    }

    [RemoteCall(Caller.Owner, nameof(viewId))]
    private bool CaptureTheFlagViaServer(int viewId, Team flagTeam, PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            _isCapturePending = false;
        var team = TeamUtils.GetOpposite(flagTeam);
        var isAtHome = GetFlagState(team).Status == FlagStatus.AtBase;
        // The flag named in the call is the captured one. For the Tr flag, the Ct flag must be at
        // home, the given view must carry the Tr flag, and the sender must be a living Ct player
        // near the Ct base.
        if (
            !isAtHome
            || GetFlagState(flagTeam).CarrierViewId != viewId
            || !IsFromThere(team, this[team].Place, Parameters.CaptureDistance, info)
        )
            return false;
        // Reset before the event, so listeners already find the flag at its base.
        ResetFlagToBase(flagTeam);
        Tell(FlagCaptured, flagTeam, info);
        return true;
    }

    [RemoteCall(Caller.Anybody)]
    private bool ReturnFlagViaServer(Team flagTeam, PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            _isReturnPending = false;
        // If two teammates return the flag at once, the second call finds it at its base and is
        // refused.
        var isDropped = GetFlagState(flagTeam).Status == FlagStatus.Dropped;
        if (!isDropped || !IsFromThere(flagTeam, this[flagTeam].Place, Parameters.PickupDistance, info))
            return false;
        ResetFlagToBase(flagTeam);
        Tell(FlagReturned, flagTeam, info);
        return true;
    }

    [RemoteCall(Caller.Anybody)]
    private bool ThrowFlagViaServer(int viewId, Team flagTeam, Vector3 position, PhotonMessageInfo info) =>
        Drop(viewId, flagTeam, position, info);

    [RemoteCall(Caller.Anybody)]
    private bool ThrowFlagImmediatelyViaServer(int viewId, Team flagTeam, Vector3 position, PhotonMessageInfo info) =>
        Drop(viewId, flagTeam, position, info);

    /// <summary>
    /// Drops a flag. Several clients may report the same drop. The first report of the carrier or the master client counts.
    /// </summary>
    private bool Drop(int viewId, Team flagTeam, Vector3 position, PhotonMessageInfo info)
    {
        var flag = this[flagTeam];
        var isFromCarrier = info.IsFromOwnerOf(viewId) && info.IsFromNear(position, Parameters.PickupDistance);
        // The carrier must match in every case. Beyond that, the carrier has to be near the
        // position, while the master client is accepted without a distance check and can so report
        // a carrier who has left.
        if (flag.State.CarrierViewId != viewId || !isFromCarrier && !info.isFromMaster)
            return false;
        flag.State.SetDropped();
        flag.Object.DropAt(position);
        // Stores the sent position, not where the object comes to rest, so later distance checks
        // agree on all clients.
        flag.Place = position;
        return true;
    }

    /// <summary>Whether the sender is a living player of this team near the place.</summary>
    private static bool IsFromThere(Team team, Vector3 place, float distance, PhotonMessageInfo info) =>
        info.IsFromLiving(team) && info.IsFromNear(place, distance);

    private static void Tell(Action<Team, PhotonPlayer>? listeners, Team flagTeam, PhotonMessageInfo info)
    {
        // A replayed call still changes the flag's state but raises no event, so a late joiner
        // gets no alerts or points for old captures. A call without a sender is also not reported.
        if (!info.replayed && info.sender is { } sender)
            listeners?.Invoke(flagTeam, sender);
    }

    /// <summary>
    /// Serves the start of the match as well as captures and returns, because PlaceAtSpawn also
    /// activates a hidden flag.
    /// </summary>
    public void ResetFlagToBase(Team team)
    {
        var flag = this[team];
        flag.Object.PlaceAtSpawn(flag.Base);
        flag.Place = flag.Base.Transform.Position;
        flag.State.SetAtBase();
    }
}
