/*
 * Stacks the weapons from the last slot to the first, each in a row cloned from the template or in
 * the info view that already shows its slot. UpdateView lays them out again only if HasChanged
 * finds a difference. HasChanged also copies the weapons into _shown, which the layout reads, so
 * it must run first.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>
/// Shows all weapons of the player in the order of their keys. On touch screens there are only the current weapon and grenade, because
/// selection wheels replace the others.
/// </summary>
public sealed class CarriedWeaponsView : HudComponentView
{
    private const int SlotCount = 8;

    [Field]
    private WeaponSlotView _template = null!;

    [Field]
    private ItemInfoView[] _infoViews = [];

    [Field]
    private float _space = 6;

    /// <summary>
    /// Indexed by slot number, so index 0 stays unused.
    /// </summary>
    private readonly WeaponController?[] _shown = new WeaponController?[SlotCount + 1];
    private readonly WeaponSlotView[] _rows = new WeaponSlotView[SlotCount + 1];
    private int _shownState = -1;

    public override void Initialize()
    {
        base.Initialize();
        for (var slot = 1; slot <= SlotCount; slot++)
            _rows[slot] = Clone(_template, _template.Transform.Parent);
        Destroy(_template.SceneObject);
    }

    public override void SetPlayer(PlayerController? player)
    {
        SceneObject.SetActive(player != null && player.IsMine);
        // Forgets the last state, so that the next UpdateView lays out everything again.
        _shownState = -1;
    }

    public override void UpdateView(PlayerController player)
    {
        if (!SceneObject.ActiveSelf || !HasChanged(player.Weaponry))
            return;
        var foot = 0f;
        for (var slot = SlotCount; slot > 0; slot--)
        {
            var info = Array.Find(_infoViews, view => view.ShownSlot == slot);
            // On touch devices a slot without an info view counts as empty, which hides its row.
            var weapon = info != null || !Device.HasTouch ? _shown[slot] : null;
            _rows[slot].SceneObject.SetActive(weapon != null && info == null);
            if (weapon == null || info is { HasOwnPlace: true })
                continue;
            if (info == null)
                _rows[slot].SetWeapon(weapon, isInHand: false);
            var place = info != null ? info.CanvasRect : _rows[slot].CanvasRect;
            place.AnchoredPosition = new(0, foot);
            // Views with their own place never get here and leave no gap. A row 40 high at 0 puts
            // the next at 46 with the default space.
            foot += place.Rect.Height + _space;
        }
    }

    private bool HasChanged(WeaponryController weaponry)
    {
        int state = weaponry.CurrentSlot;
        var hasChanged = false;
        // Packs the slots and flags into one number. With slot 2 in hand and one view showing it,
        // the state is (2 * 11 + 2) * 2 = 48, or 49 if the view has its own place.
        foreach (var view in _infoViews)
            state = (state * 11 + view.ShownSlot) * 2 + (view.HasOwnPlace ? 1 : 0);
        for (byte slot = 1; slot <= SlotCount; slot++)
        {
            var weapon = weaponry.GetWeapon(slot);
            // The loop does not stop at the first difference, because each slot must be copied.
            hasChanged |= !ReferenceEquals(_shown[slot], weapon);
            _shown[slot] = weapon;
        }
        hasChanged |= state != _shownState;
        _shownState = state;
        return hasChanged;
    }
}
