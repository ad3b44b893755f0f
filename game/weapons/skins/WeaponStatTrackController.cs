/*
 * Displays a kill counter on a weapon while it is in hand, seen in first person and its skin has
 * the counter. Setup decides whether the skin qualifies, and SetPlayer publishes the owner's
 * stored number through the network player, where ShowCounter later reads it. Take, Holster and
 * SetViewMode change a condition and then call Update, which removes the counter and attaches it
 * again if all conditions hold.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Shows on one's own weapon how many kills its skin has counted. Whoever carries somebody else's sees that one's number, and it blinks.
/// </summary>
public sealed class WeaponStatTrackController : Inventory.Controller
{
    private const float RefreshInterval = 0.3f;
    private const float BlinkInterval = 1;

    private bool _hasStatTrack;
    private bool _isPrimary;
    private StatTrackController? _counter;

    public override void Setup(int ownerActorId, InventoryId skinId)
    {
        base.Setup(ownerActorId, skinId);
        _hasStatTrack = InventoryManager.HasInstance && InventoryManager.Instance.IsStatTrack((int)skinId);
    }

    /// <summary>The owner tells the room his number.</summary>
    public override void SetPlayer(PlayerController player)
    {
        base.SetPlayer(player);
        // Only the local player who both owns and holds the weapon publishes, so carrying somebody
        // else's never overwrites that owner's number.
        if (!_hasStatTrack || OwnerActorId != HolderActorId || !player.IsMine)
            return;
        if (WeaponMaterialManager.Instance.EquippedSkins.GetSkin(WeaponManager.SideFor(Parameters, player.Team), WeaponId) is { } equipped)
            PhotonNetwork.player.SetStatTrackValue(SkinId, equipped.Properties.GetStatTrackValue());
        else
            EngineLog.Error($"Equipped skin for {WeaponId} not found", this);
    }

    public override void Take()
    {
        base.Take();
        _isPrimary = true;
        Update();
    }

    public override void Holster()
    {
        base.Holster();
        _isPrimary = false;
        Update();
    }

    public override void SetViewMode(ViewMode viewMode)
    {
        base.SetViewMode(viewMode);
        Update();
    }

    public override void Deactivate()
    {
        _isPrimary = false;
        HideCounter();
        base.Deactivate();
    }

    private void Update()
    {
        HideCounter();
        if (_hasStatTrack && _isPrimary && IsFps)
            ShowCounter();
    }

    private void ShowCounter()
    {
        _counter = WeaponManager.Instance.AttachStatTrack(WeaponMap);
        if (_counter == null)
            return;
        var owner = PhotonPlayer.Find(OwnerActorId);
        // Shows 0 when no player has the owner's id. Somebody else's weapon still blinks then, but
        // one's own gets no refresh routine.
        _counter.SetValue(owner?.GetStatTrackValue(SkinId) ?? 0);
        if (OwnerActorId != HolderActorId)
            StartRoutine(Blink(_counter));
        else if (owner != null)
            StartRoutine(Refresh(_counter, owner));
    }

    private void HideCounter()
    {
        if (_counter == null)
            return;
        // The routines stop before the counter is parked, or they would go on writing to a display
        // that this weapon has given up.
        StopAllRoutines();
        WeaponManager.Instance.ParkStatTrack();
        _counter = null;
    }

    private IEnumerator Refresh(StatTrackController counter, PhotonPlayer owner)
    {
        while (true)
        {
            yield return new WaitSeconds(RefreshInterval);
            counter.SetValue(owner.GetStatTrackValue(SkinId));
        }
    }

    private static IEnumerator Blink(StatTrackController counter)
    {
        // Visible for the first second, hidden for the next, and so on until HideCounter stops the
        // routine.
        for (var isHidden = false; ; isHidden = !isHidden)
        {
            counter.SetDisplayHidden(isHidden);
            yield return new WaitSeconds(BlinkInterval);
        }
    }
}
