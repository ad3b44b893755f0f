using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Handles hits on a player. The shooter's client detects the hit and sends it through this component of the victim. Every client then
/// reduces the health, shows the hit, and shows the falling body if the player is dead.
/// </summary>
public sealed class PlayerHitController : HitController
{
    /// <summary>After this many hits in a row, the slowdown does not increase any more.</summary>
    private const float MostStacked = 3;

    /// <summary>The maximum number of bullets in one shot. No shotgun has as many.</summary>
    private const int MostBullets = 64;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerHitController));

    [Field]
    private Curve HitAffectCurve = null!;

    private PlayerController _player = null!;
    private IPlayerHitHandler[] _hitHandlers = [];
    private float _lastHitTime;
    private float _hitAffectWindow;
    private float _hitAffectStack;

    /// <summary>Raised when this player has hit another one, even without damage.</summary>
    public event Action<PlayerController>? TargetHit;

    /// <summary>The time by the player's clock.</summary>
    public float LocalTime { get; set; }

    /// <summary>The last attacker in this life. Null for none.</summary>
    public PhotonPlayer? LastAttacker { get; private set; }

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
        Occlusion = this.GetRequireComponent<PlayerOcclusionController>();
        _hitHandlers = GetComponents<IPlayerHitHandler>();
        CreateTrigger();
        LastAttacker = null;
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        LocalTime = 0;
        LastAttacker = null;
    }

    public override void ApplyShot(NetworkMessage hitData, PlayerHitController shooter)
    {
        ArgumentNullException.ThrowIfNull(shooter);
        NotifyShooter(shooter);
        SendHit(hitData, shooter.Player, shooter.ViewId, shooter._player.Network.LastSequence);
    }

    public override void ApplyDamage(NetworkMessage hitData, PlayerHitController? source)
    {
        if (source != null)
            NotifyShooter(source);
        SendHit(hitData, source != null ? source.Player : PhotonNetwork.player, 0, 0);
    }

    private void NotifyShooter(PlayerHitController shooter)
    {
        shooter.TargetHit?.Invoke(_player);
        if (!HitManager.Instance.CanDamage(shooter.Player, Player))
            return;
        foreach (var handler in shooter._hitHandlers)
            handler.OnHitDealt();
    }

    /// <param name="sender">The attacker.</param>
    /// <param name="viewId">The shooter's view, or 0 for explosions.</param>
    /// <param name="sequence">The number of the shooter's last snapshot, or 0 for explosions.</param>
    public void SendHit(NetworkMessage hitData, PhotonPlayer sender, int viewId, int sequence)
    {
        var writer = new NetWriter();
        hitData.Serialize(writer);
        GetNetworkView().RPC(nameof(HitViaServer), PhotonTargets.AllBufferedViaServer, writer.ToArray(), sender, viewId, sequence);
    }

    [RemoteCall(Caller.Anybody)]
    private bool HitViaServer(byte[] bytes, PhotonPlayer? shooter, int viewId, int sequence, PhotonMessageInfo info)
    {
        var hitData = new NetworkMessage();
        hitData.Deserialize(new NetReader(bytes));
        if (hitData.hits is not { Length: > 0 and <= MostBullets } || !IsFromThoseWhoMay(info, shooter, hitData))
            return false;
        foreach (var hit in hitData.hits)
            hit.KeepWithinReason();
        if (info.replayed)
        {
            HitManager.Instance.ReplayHit(Player, info.timestamp, hitData);
            return true;
        }
        // After an interruption of the shooter's connection, the player has long been elsewhere.
        if (shooter == null || info.sender != Player && !info.IsFresh())
            return false;
        LastAttacker = shooter;
        return HitManager.Instance.ApplyHit(shooter, Player, info.timestamp, hitData, OnHit);
    }

    /// <summary>Players can only send their own hits. The damage of a grenade is sent by the client of the victim.</summary>
    private bool IsFromThoseWhoMay(PhotonMessageInfo info, PhotonPlayer? shooter, NetworkMessage hitData) =>
        info.sender == (hitData.weaponId.IsGrenade() ? Player : shooter);

    private void OnHit(HitEvent hit)
    {
        ShowImpact(hit);
        foreach (var handler in _hitHandlers)
            handler.OnHitReceived(hit);
        ApplyHitAffect(hit);
        RaiseHitReceived(hit.HitData);
        if (_player.IsDead)
            Fall(hit);
        else
            _player.Mecanim.Flinch(hit.HitData.direction);
    }

    private void ShowImpact(HitEvent hit)
    {
        var (point, direction) = (hit.HitData.GetFirst().point, hit.HitData.direction);
        // In first person the effect would only block the view, unless the player is dead.
        if (point == Vector3.Zero || (IsFps ? !_player.IsDead : !OcclusionControl.Instance.IsPointVisible(point)))
            return;
        CharacterImpactsEmitter.Instance.Emit(point, direction, hit.Shooter.IsLocal);
        if (hit.Headshot)
            SurfaceImpactsEmitter.Instance.EmitImpact(
                new SurfaceHit
                {
                    point = point,
                    normal = -direction,
                    surface = SurfaceType.Metal,
                },
                ViewMode
            );
    }

    /// <summary>Each further hit within a short time slows the player down more. A shotgun counts by its share of pellets.</summary>
    private void ApplyHitAffect(HitEvent hit)
    {
        var affect = hit.Weapon.HitDelayParameters;
        _hitAffectStack = LocalTime - _lastHitTime < _hitAffectWindow ? Math.Min(MostStacked, _hitAffectStack + 1) : 0;
        var strength = hit.Weapon is GunParameters { AmmunitionType: AmmunitionType.ShotgunShell } shotgun
            ? (float)hit.HitData.hits!.Length / shotgun.ShotgunShellParameters.BulletCount
            : _hitAffectStack / MostStacked;
        _player.Movement.SetSlowdown(HitAffectCurve, Maths.Lerp(affect.MinHitAffect, affect.MaxHitAffect, strength), affect.HitDuration);
        (_lastHitTime, _hitAffectWindow) = (LocalTime, affect.HitAffectDuration);
    }

    private void Fall(HitEvent hit)
    {
        if (!Occlusion!.IsVisible)
            Occlusion.SetVisible(true);
        _player.DetachCameras();
        if (IsFps)
            ShowWholeBody();
        SpawnRagdoll(hit);
        _player.SetBodyEnabled(false);
        if (IsMine)
            _player.Die();
    }

    /// <summary>The player is dead even if the ragdoll cannot be shown.</summary>
    private void SpawnRagdoll(HitEvent hit)
    {
        try
        {
            RagdollManager.Instance.Spawn(
                new RagdollSpawnInfo(PlayerId, SceneObject.Name, _player.CharacterBiped, _player.Movement.Velocity()),
                hit.HitData,
                hit.Shooter
            );
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    /// <summary>Poses the whole body. In first person only the arms have been posed so far.</summary>
    private void ShowWholeBody()
    {
        _player.SwitchToTps();
        _player.Movement.Animate();
        _player.Mecanim.Animator.Evaluate(0);
    }
}
