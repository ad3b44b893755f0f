using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>The selection wheel that opens under a finger, with four items.</summary>
public sealed class ItemSelectView : View
{
    private const int MostItems = 4;

    private static readonly Log _log = Log.GetLogger(nameof(ItemSelectView));

    [Field]
    private ItemSelectViewItem[] _selectableItems = [];

    [Field]
    private Image _reloadImg = null!;

    [Field]
    private Color _reloadImgColorSelected = Color.White;

    [Field]
    private Color _reloadImgColorUnselected = Color.White;

    public override void Show()
    {
        base.Show();
        foreach (var item in _selectableItems)
        {
            item.SetHighlighted(false);
            item.RestartFade();
        }
    }

    /// <summary>Sets the weapon of each slot. Null for an empty one.</summary>
    public void SetWeapons(WeaponController?[] weapons)
    {
        if (weapons.Length > MostItems)
            _log.Error("Slot Length Can't Be More Than > 4", this);
        for (var i = 0; i < _selectableItems.Length; i++)
            _selectableItems[i].SetWeapon(weapons[i]);
    }

    /// <param name="slot">The slot, starting with 1. 0 is the centre.</param>
    public void Highlight(int slot)
    {
        for (var i = 0; i < _selectableItems.Length; i++)
            _selectableItems[i].SetHighlighted(i == slot - 1);
        _reloadImg.Color = slot == 0 ? _reloadImgColorSelected : _reloadImgColorUnselected;
    }
}
