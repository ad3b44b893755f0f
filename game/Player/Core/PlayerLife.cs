/*
 * Carries spawning, armour, protection and death from the owning client to everybody. Each Send
 * method starts a remote call, and the matching ViaServer method does the work on every client,
 * including the sender. Health, armour and protection are stored with the network player, while
 * HasBegun belongs to this object and is reset when it returns to the pool. A life must begin with
 * InstantiateViaServer, since armour calls are refused before it.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// The player's health, armour and protection after a spawn. Only the player's own client changes them, by remote calls that reach
/// everybody in the same order.
/// </summary>
public sealed class PlayerLife : Controller
{
    private const int MaxArmor = 100;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerLife));

    private PlayerController _controller = null!;
    /// <summary>
    /// Null when there is nothing to expect, and the network player's value counts. If armour is 30
    /// and SendSetArmor asks for 100, ExpectedArmor is 100 at once, while Player.GetArmor() stays
    /// 30 until the call arrives.
    /// </summary>
    private int? _expectedArmor;
    private bool? _expectedHelmet;

    /// <summary>The room has accepted the character. Until then, nobody sees it.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>The armour after all remote calls that are still on their way.</summary>
    public int ExpectedArmor => _expectedArmor ?? Player.GetArmor();
    public bool ExpectedHelmet => _expectedHelmet ?? Player.HasHelmet();

    public override void Setup() => _controller = this.GetRequireComponent<PlayerController>();

    /// <summary>
    /// Without this reset, the reused object would refuse InstantiateViaServer in its next life.
    /// </summary>
    public override void OnReleased()
    {
        base.OnReleased();
        HasBegun = false;
        (_expectedArmor, _expectedHelmet) = (null, null);
    }

    /// <summary>
    /// Needs a dead player, which is why InstantiateLocalPlayer sets health to 0 before calling it.
    /// Otherwise it logs an error and sends nothing. The call is buffered, so clients who join
    /// later receive it too.
    /// </summary>
    public void SendInstantiate(int health, int armor, bool helmet, bool untouchable, float untouchableDuration)
    {
        if (!IsMine)
            _log.Error("Can't Instantiate remote player");
        else if (!Player.IsDead())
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
            _log.Error("Can't set armor remote player", this);
        else if (Player.IsDead())
            _log.Error("Can't change armor player, already died!", this);
        else
        {
            (_expectedArmor, _expectedHelmet) = (armor, helmet);
            // The values are sent as given, and each receiver limits the armour itself.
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

    /// <summary>Ends a life that the player cannot continue after a lost connection. It does not count as a death.</summary>
    public void SendEndLostLife()
    {
        // Set before sending, because DieViaServer and Die read it when the call comes back. Die
        // then drops no weapons.
        _controller.IsReconnectedCopy = true;
        SendDie();
    }

    /// <summary>
    /// Not buffered, unlike the other calls, so clients who join later don't receive it.
    /// </summary>
    public void SendDie() => SendToAll(nameof(DieViaServer), PhotonTargets.AllViaServer);

    /// <summary>
    /// The method is found by its name, so the arguments must match its parameters in order and
    /// type. Photon supplies the PhotonMessageInfo itself.
    /// </summary>
    private void SendToAll(string call, PhotonTargets targets, params object?[] arguments) =>
        GetNetworkView().RPC(call, targets, arguments);

    [RemoteCall(Caller.Owner)]
    private bool InstantiateViaServer(
        int health,
        int armor,
        bool helmet,
        bool untouchable,
        float untouchableDuration,
        PhotonMessageInfo info
    )
    {
        // Every player object is used for one life at a time.
        if (HasBegun)
            return false;
        var players = PlayerManager.Instance;
        // A replayed call skips the rule. If the rule refuses, only the owner removes the object,
        // which takes it away from all clients.
        if (!info.replayed && !players.SpawnRule(_controller.Team, info))
        {
            if (IsMine)
                players.OnLocalSpawnRefused(_controller);
            return false;
        }
        HasBegun = true;
        // Negative health becomes 1 and the upper limit is MaxHealth, so -5 gives 1 and 250 gives
        // 100.
        Player.SetHealth(health < 0 ? 1 : Math.Min(health, PlayerController.MaxHealth));
        Player.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Player.SetHelmet(helmet);
        Player.SetUntouchable(untouchable);
        // With the default limit of 10, a claim of 15 seconds becomes 10.
        Player.SetUntouchableDuration(untouchable ? Math.Min(untouchableDuration, players.LongestProtection) : untouchableDuration);
        // SetArmorViaServer subtracts this from its own timestamp. A spawn at 100 and a call at
        // 107.5 give the armour rule 7.5 seconds.
        Player.SetSpawnTime(info.timestamp);
        // Comes after the values are stored, because it notifies listeners who may read them.
        if (IsMine)
            _controller.FinishInstantiate();
        (_expectedArmor, _expectedHelmet) = (null, null);
        return true;
    }

    /// <summary>
    /// Clears the expectation even if the armour is refused, so that ExpectedArmor falls back to
    /// the real value.
    /// </summary>
    [RemoteCall(Caller.Owner)]
    private bool SetArmorViaServer(int armor, bool helmet, PhotonMessageInfo info)
    {
        (_expectedArmor, _expectedHelmet) = (null, null);
        if (!HasBegun || !PlayerManager.Instance.ArmorRule(info.timestamp - Player.GetSpawnTime(), info))
            return false;
        Player.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Player.SetHelmet(helmet);
        return true;
    }

    [RemoteCall(Caller.Owner)]
    private void CancelUntouchableViaServer() => Player.SetUntouchable(false);

    [RemoteCall(Caller.Owner)]
    private void DieViaServer()
    {
        // Kept in a variable because Die destroys the object, and its release clears the owner
        // that Suicide still needs.
        var player = Player;
        // Set before Die, so it is already right when the destroy events are raised. Every death
        // sets it anew, which clears the value of an earlier one.
        PlayerManager.Instance.IsLostLifeEnding = IsMine && _controller.IsReconnectedCopy;
        if (IsMine)
            _controller.Die();
        HitManager.Instance.Suicide(player);
    }
}
