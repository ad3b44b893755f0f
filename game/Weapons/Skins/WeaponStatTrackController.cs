/*
 * Carries a kill counter from the owner's equipped skin through the room to the weapon model.
 * Setup decides whether the skin has a counter, and without one neither SetPlayer nor Show does
 * anything with the number. SetPlayer publishes it as a custom property of the local player, and
 * Show reads it back from the owner's properties. Hide undoes Show, so the counter and its routine
 * last only as long as the decoration is shown.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Shows the skin's kill counter on the first-person weapon. On another player's weapon it shows that player's number and blinks.
/// </summary>
public sealed class WeaponStatTrackController : SkinDecoration
{
    private const float RefreshInterval = 0.3f;
    private const float BlinkInterval = 1;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponStatTrackController));

    private bool _hasStatTrack;
    private StatTrackController? _counter;

    public override void Setup(int ownerActorId, InventoryId skinId)
    {
        base.Setup(ownerActorId, skinId);
        _hasStatTrack = InventoryManager.HasInstance && InventoryManager.Instance.IsStatTrack((int)skinId);
    }

    /// <summary>Also sends the owner's number to the room.</summary>
    public override void SetPlayer(PlayerController player)
    {
        base.SetPlayer(player);
        if (!_hasStatTrack || !IsOwners(player))
            return;
        // If no equipped skin is found, the property keeps its earlier value.
        if (FindEquipped(player) is { } equipped)
            PhotonNetwork.player.SetStatTrackValue(SkinId, equipped.Properties.GetStatTrackValue());
        else
            _log.Error($"Equipped skin for {WeaponId} not found", this);
    }

    protected override void Show()
    {
        if (!_hasStatTrack)
            return;
        _counter = WeaponManager.Instance.AttachStatTrack(WeaponMap);
        if (_counter == null)
            return;
        var owner = PhotonPlayer.Find(OwnerActorId);
        // An owner who cannot be found gives 0, as does one without the property.
        _counter.SetValue(owner?.GetStatTrackValue(SkinId) ?? 0);
        if (OwnerActorId != HolderActorId)
            StartRoutine(Blink(_counter));
        else if (owner != null)
            StartRoutine(Refresh(_counter, owner));
    }

    protected override void Hide()
    {
        if (_counter == null)
            return;
        // Refresh and Blink loop without end, so stop them before the counter is parked, or they
        // would go on changing it.
        StopAllRoutines();
        WeaponManager.Instance.ParkStatTrack();
        _counter = null;
    }

    private IEnumerator Refresh(StatTrackController counter, PhotonPlayer owner)
    {
        while (true)
        {
            // Show has just set the number, so wait before reading it again.
            yield return new WaitSeconds(RefreshInterval);
            counter.SetValue(owner.GetStatTrackValue(SkinId));
        }
    }

    private static IEnumerator Blink(StatTrackController counter)
    {
        // The number is visible for the first second and hidden for the next, so a full cycle
        // takes two seconds.
        for (var isHidden = false; ; isHidden = !isHidden)
        {
            counter.SetDisplayHidden(isHidden);
            yield return new WaitSeconds(BlinkInterval);
        }
    }
}
