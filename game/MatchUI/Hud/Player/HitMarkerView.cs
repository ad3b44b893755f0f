/*
 * Collects hits from the watched player's TargetHit, from HitManager's hit events and from its
 * DummyHit, and passes them to ShowMarker, which shows either the hit mark or the kill mark. No
 * mark appears before the first SetPlayer, which registers with HitManager. Each call also moves
 * the TargetHit subscription to the new player. The view is driven by events alone, so UpdateView
 * is empty.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>
/// Marks around the centre that flash when the player hits or kills somebody. The player's own hits show at once, before the room has
/// confirmed them.
/// </summary>
public sealed class HitMarkerView : HudComponentView, IHitEventListener
{
    private static readonly int _playHit = Animator.Hash("PlayHit");
    private static readonly int _playKill = Animator.Hash("PlayKill");

    [Field]
    private CanvasGroup _hitGroup = null!;

    [Field]
    private Animator _hitAnimator = null!;

    [Field]
    private CanvasGroup _killGroup = null!;

    [Field]
    private Animator _killAnimator = null!;

    private PlayerController? _player;
    private int _watchedActorId;
    private bool _isRegistered;

    protected override void OnCreated() => HideAll();

    protected override void OnDestroyed()
    {
        // SetPlayer may not have run, and HitManager may already be gone when the display is
        // destroyed.
        if (!_isRegistered || !HitManager.HasInstance)
            return;
        HitManager.Instance.RemoveListener(this);
        HitManager.Instance.DummyHit -= OnHitEvent;
    }

    public override void SetPlayer(PlayerController? player)
    {
        // HitManager's events cover all shooters, so one registration lasts through every change
        // of player. OnHitEvent picks the right shooter by _watchedActorId.
        if (!_isRegistered)
        {
            HitManager.Instance.AddListener(this);
            HitManager.Instance.DummyHit += OnHitEvent;
            _isRegistered = true;
        }
        HideAll();
        _watchedActorId = player != null ? player.OwnerActorId : 0;
        if (_player != null)
            _player.Hit.TargetHit -= OnTargetHit;
        _player = player;
        if (player != null)
            player.Hit.TargetHit += OnTargetHit;
    }

    public override void UpdateView(PlayerController player) { }

    private void OnTargetHit(PlayerController victim)
    {
        // This runs before any confirmation, so it checks here whether the victim can be damaged
        // at all. It never shows a kill, which only OnHitEvent reports.
        if (victim.Owner != null && HitManager.Instance.CanDamage(victim.Owner, _player!.Owner!))
            ShowMarker(isKill: false);
    }

    public void OnHitEvent(HitEvent hit)
    {
        if (hit.Shooter.actorID != _watchedActorId)
            return;
        // If the local player wounds somebody, nothing happens here, as OnTargetHit has dealt with
        // it. If they kill, the kill mark replaces the hit mark. For a watched remote player, both
        // wounds and kills are shown from here.
        var isKill = hit.Victim.IsDead();
        // The player's own hit was already shown.
        if (isKill || !hit.Shooter.IsLocal)
            ShowMarker(isKill);
    }

    /// <summary>Shows a hit on a target that is not a player.</summary>
    public void OnHitEvent(bool isKill) => ShowMarker(isKill);

    public void OnSuicideEvent(PhotonPlayer player) { }

    private void ShowMarker(bool isKill)
    {
        (_hitAnimator.Enabled, _killAnimator.Enabled) = (!isKill, isKill);
        (_hitGroup.Alpha, _killGroup.Alpha) = isKill ? (0, 1) : (1, 0);
        if (isKill)
            _killAnimator.SetTrigger(_playKill);
        else
            _hitAnimator.SetTrigger(_playHit);
    }

    private void HideAll()
    {
        _hitAnimator.Enabled = _killAnimator.Enabled = false;
        _hitGroup.Alpha = _killGroup.Alpha = 0;
    }
}
