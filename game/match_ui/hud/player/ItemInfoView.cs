using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>The weapon in the player's hand, or the next one, dimmed. On a touch screen a touch opens the wheel of weapons.</summary>
public abstract class ItemInfoView : HudComponentView
{
    [Field]
    private WeaponSlotView _slotView = null!;

    [Field]
    private float _selectedAlpha = 1;

    [Field]
    private float _unselectedAlpha = 0.6f;

    public WeaponController? ShownWeapon { get; protected set; }

    /// <summary>0 if it shows nothing.</summary>
    public byte ShownSlot { get; protected set; }
    protected bool IsSelected { get; private set; }
    protected ItemSelectArea SelectArea { get; private set; } = null!;
    protected Image Picture => _slotView.Image;

    /// <summary>The player has moved it out of the column of weapons.</summary>
    public bool HasOwnPlace { get; private set; }

    /// <param name="place">Null or an empty element changes nothing.</param>
    public void Place(Settings.Element? place)
    {
        if (place is not { IsEmpty: false })
            return;
        HasOwnPlace = _slotView.KeepsSize = true;
        Settings.ControlsSettingsManager.ApplyElement(this.CanvasRect, place);
    }

    public override void Initialize()
    {
        base.Initialize();
        SelectArea = this.GetRequireComponent<ItemSelectArea>();
        ApplyAlpha();
    }

    /// <param name="isSelected">The weapon is in the player's hand.</param>
    protected virtual void SetWeapon(WeaponController weapon, bool isSelected)
    {
        (ShownWeapon, ShownSlot, IsSelected) = (weapon, weapon.Slot, isSelected);
        _slotView.SetWeapon(weapon, isSelected);
        ApplyAlpha();
    }

    protected void SetSelected(bool isSelected)
    {
        if (isSelected == IsSelected)
            return;
        IsSelected = isSelected;
        _slotView.SetInHand(isSelected);
        ApplyAlpha();
    }

    private void ApplyAlpha() => Picture.Color = Picture.Color.WithAlpha(IsSelected ? _selectedAlpha : _unselectedAlpha);
}
