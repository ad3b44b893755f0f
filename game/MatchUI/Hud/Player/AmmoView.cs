using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the rounds in a gun's magazine and reserve. Hidden for other weapons.</summary>
public sealed class AmmoView : View
{
    [Field]
    private IntegerText _magazineAmmo = null!;

    [Field]
    private IntegerText _restAmmo = null!;

    [Field]
    private Color _magazineColorNormal = Color.White;

    [Field]
    private Color _magazineColorCritical = Color.White;

    /// <summary>Everything that is only visible for guns.</summary>
    [Field]
    private CanvasGroup? _group;

    /// <summary>Icons in the colour of the magazine's state. The next field has the marks that show how full it is.</summary>
    [Field]
    private Graphic[] _signs = [];

    [Field]
    private Graphic[] _marks = [];

    [Field]
    private Color _signColorNormal = Color.White;

    [Field]
    private Color _emptyMarkColor = Color.White;

    private int _litMarks = -1;
    private bool _isCritical;

    public void ShowWeapon(WeaponController? weapon)
    {
        var gun = weapon as GunController;
        SetTextsVisible(gun != null);
        if (gun == null)
            return;
        SetMagazineAmmo(gun.Rounds.Magazine);
        SetReserveAmmo(gun.Rounds.Reserve);
        SetMagazineCritical(gun.Rounds.IsLow);
        LightMarks((float)gun.Rounds.Magazine / gun.Parameters.Ammunition.MagazineCapacity);
    }

    public void SetTextsVisible(bool visible)
    {
        _magazineAmmo.Text.Enabled = _restAmmo.Text.Enabled = visible;
        if (_group != null)
            _group.Alpha = visible ? 1 : 0;
    }

    public void SetMagazineAmmo(short count) => _magazineAmmo.SetValue(count);

    public void SetReserveAmmo(short count) => _restAmmo.SetValue(count);

    public void SetMagazineCritical(bool isCritical)
    {
        _magazineAmmo.Text.Color = isCritical ? _magazineColorCritical : _magazineColorNormal;
        if (_isCritical == isCritical)
            return;
        (_isCritical, _litMarks) = (isCritical, -1);
        foreach (var sign in _signs)
            sign.Color = SignColor;
    }

    private Color SignColor => _isCritical ? _magazineColorCritical : _signColorNormal;

    /// <summary>
    /// Lights as many marks as the magazine is full. The number of marks is always the same, and the last one stays lit until the last
    /// round.
    /// </summary>
    private void LightMarks(float share)
    {
        var lit = (int)MathF.Ceiling(share * _marks.Length - 0.001f);
        if (lit == _litMarks)
            return;
        _litMarks = lit;
        for (var i = 0; i < _marks.Length; i++)
            _marks[i].Color = i < lit ? SignColor : _emptyMarkColor;
    }
}
