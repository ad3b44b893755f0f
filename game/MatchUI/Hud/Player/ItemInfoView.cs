using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the current weapon, or the next one dimmed. A touch opens a selection wheel.</summary>
public abstract class ItemInfoView : HudComponentView
{
    [Field]
    private WeaponSlotView _slotView = null!;

    [Field]
    private float _selectedAlpha = 1;

    [Field]
    private float _unselectedAlpha = 0.6f;

    public WeaponController? ShownWeapon { get; protected set; }

    /// <summary>The slot that is shown, or 0.</summary>
    public byte ShownSlot { get; protected set; }
    protected bool IsSelected { get; private set; }
    protected ItemSelectArea SelectArea { get; private set; } = null!;
    protected Image Picture => _slotView.Image;

    /// <summary>Whether the player has chosen its position. Otherwise it is in the list of weapons.</summary>
    public bool HasOwnPlace { get; private set; }

    /// <param name="place">The position. If it is null or empty, nothing changes.</param>
    public void Place(Settings.Element? place)
    {
        if (place is not { IsEmpty: false } || place.IsStandard && !HasOwnPlace)
            return;
        HasOwnPlace = _slotView.KeepsSize = !place.IsStandard;
        Settings.ControlsSettingsManager.ApplyElement(this.CanvasRect, place);
        _slotView.SetInHand(IsSelected);
    }

    public override void Initialize()
    {
        base.Initialize();
        SelectArea = this.GetRequireComponent<ItemSelectArea>();
        ApplyAlpha();
    }

    /// <param name="isSelected">Whether the player holds it.</param>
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
