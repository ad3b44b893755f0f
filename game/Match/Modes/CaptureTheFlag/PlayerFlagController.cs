/*
 * Keeps a pooled flag object on a player in step with FlagManager, which is asked who carries the
 * enemy's flag. Tick compares the two through SyncCarriedFlag and attaches or returns the object
 * in _flag. When a carrier dies or is released, a throw is sent through FlagManager and the object
 * goes back to the pool. _flag is null while no object is borrowed, and the other steps rely on
 * that.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Shows the flag on the back of the player who carries it, and drops it when they die.</summary>
public sealed class PlayerFlagController : Controller, IPlayerHitHandler, IOcclusionHandler
{
    private PlayerController _player = null!;
    private SceneObject? _flag;

    private Team EnemyTeam => TeamUtils.GetOpposite(Team);

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
        this.GetRequireComponent<PlayerOcclusionController>();
    }

    protected override void OnNetworkCreated()
    {
        base.OnNetworkCreated();
        if (IsMine)
            FlagManager.Instance.LocalCarrier = this;
    }

    public override void OnReleased()
    {
        // At the end of the match the flags may already be destroyed.
        if (FlagManager.IsNetworkReady && IsTeamAssigned)
        {
            if (IsMine)
                FlagManager.Instance.ForgetLocalCarrier(this);
            // Asks FlagManager and not _flag, which may lag behind until the next Tick.
            if (FlagManager.Instance.IsCarryingEnemyFlag(this))
                FlagManager.Instance.SendThrow(ViewId, EnemyTeam, CachedTransform.Position);
            // Stays inside the check, because returning the object needs the pool of FlagManager.
            ReleaseFlag();
        }
        base.OnReleased();
    }

    public override void Tick()
    {
        if (!IsInstantiated || !FlagManager.IsNetworkReady)
            return;
        SyncCarriedFlag();
        if (_flag != null && Team == PhotonNetwork.player.GetTeam())
            FlagManager.Instance.Music.PlayForCarrier(_player.MainCameraHolder.Position);
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        RefreshFlagVisibility();
    }

    /// <summary>Both the victim's and the attacker's client report the drop.</summary>
    public void OnHitReceived(HitEvent hit)
    {
        if (!hit.Victim.IsDead())
            return;
        // The carrier may have changed since the last Tick. Without this, a flag taken just before
        // death would not be dropped.
        SyncCarriedFlag();
        if (_flag == null)
            return;
        if (hit.Victim.IsLocal || hit.Shooter.IsLocal)
            FlagManager.Instance.SendThrow(ViewId, EnemyTeam, CachedTransform.Position + Vector3.UnitY);
        ReleaseFlag();
    }

    public void OnHitDealt() { }

    public void OnVisible() => RefreshFlagVisibility();

    public void OnVisibleLate() { }

    public void OnInvisible() => RefreshFlagVisibility();

    private void SyncCarriedFlag()
    {
        // Repeated calls are harmless: an attached flag is not taken again, and ReleaseFlag does
        // nothing when _flag is null.
        var isCarrying = FlagManager.Instance.IsCarryingEnemyFlag(this);
        if (isCarrying && _flag == null)
            AttachFlag();
        else if (!isCarrying)
            ReleaseFlag();
    }

    private void AttachFlag()
    {
        var template = FlagManager.Instance.Parameters.GetDroppedFlag(EnemyTeam).Transform;
        _flag = FlagManager.Instance.CarriedFlagPool.Take(EnemyTeam);
        // The parent is set first, since the local position and rotation copied next are relative
        // to Spine2.
        _flag.Transform.SetParent(_player.CharacterBiped.Spine2, keepWorld: false);
        (_flag.Transform.LocalPosition, _flag.Transform.LocalRotation) = (template.LocalPosition, template.LocalRotation);
        // Sets the active state at once, so it doesn't depend on the object's last use.
        RefreshFlagVisibility();
    }

    private void ReleaseFlag()
    {
        if (_flag != null)
            FlagManager.Instance.CarriedFlagPool.Return(_flag);
        // Cleared so that a second call can't return the same object to the pool again.
        _flag = null;
    }

    /// <summary>Shows or hides the flag. Players don't see the flag on their own back.</summary>
    private void RefreshFlagVisibility()
    {
        if (_flag != null)
            _flag.SetActive(!IsFps && _player.Occlusion.State != OcclusionState.Invisible && _player.IsBodyEnabled);
    }
}
