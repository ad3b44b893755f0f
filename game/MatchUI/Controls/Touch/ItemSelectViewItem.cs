/*
 * Draws one slot of the wheel and fades it in. SetWeapon fills the icon and ammunition,
 * SetHighlighted chooses a target opacity, and RestartFade sets the opacity to 0 and notes the
 * time. OnFrame then works out the opacity each frame from that time and the target.
 */
using System.Globalization;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>An item of the selection wheel. It is highlighted while the finger points to it.</summary>
public sealed class ItemSelectViewItem : View
{
    private const float RestingAlpha = 0.7f;

    [Field]
    private Image _weaponImage = null!;

    [Field]
    private Label _magazineAmmo = null!;

    [Field]
    private Label _slashAmmo = null!;

    [Field]
    private Label _restAmmo = null!;

    [Field]
    private Label _quantity = null!;

    [Field]
    private SceneObject _headerGO = null!;

    [Field]
    private CanvasGroup _backgroundCanvasGroup = null!;

    [Field]
    private Curve _fadeInCurve = Curve.One;

    /// <summary>In seconds.</summary>
    [Field]
    private float _fadeInDuration = 0.1f;

    private CanvasGroup _content = null!;
    private float _targetAlpha = RestingAlpha;
    private float _fadeStart;

    protected override void OnCreated() => _content = this.GetRequireComponent<CanvasGroup>();

    public void SetWeapon(WeaponController? weapon)
    {
        // Null for an empty slot and also for a weapon that is not a gun. The latter still shows
        // its icon, but no ammunition.
        var gun = weapon as GunController;
        _weaponImage.Enabled = weapon != null;
        _magazineAmmo.Enabled = _slashAmmo.Enabled = _restAmmo.Enabled = gun != null;
        _quantity.Enabled = false;
        if (weapon != null)
            _weaponImage.Sprite = weapon.Parameters.Sprites.Icon;
        if (gun == null)
            return;
        _magazineAmmo.Text = gun.Rounds.Magazine.ToString(CultureInfo.InvariantCulture);
        _restAmmo.Text = gun.Rounds.Reserve.ToString(CultureInfo.InvariantCulture);
    }

    public void SetHighlighted(bool isHighlighted)
    {
        _headerGO.SetActive(isHighlighted);
        _targetAlpha = isHighlighted ? 1 : RestingAlpha;
    }

    public void RestartFade()
    {
        _content.Alpha = _backgroundCanvasGroup.Alpha = 0;
        _fadeStart = Time.Now;
    }

    protected override void OnFrame()
    {
        var since = Time.Now - _fadeStart;
        // A duration of 0 skips the division and gives 1 at once.
        var share = since < _fadeInDuration ? _fadeInCurve.Evaluate(since / _fadeInDuration) : 1;
        _backgroundCanvasGroup.Alpha = share;
        // The target caps the fade. At a share of 0.5 the content has 0.5 either way, but at 0.9 a
        // resting item stops at 0.7 while a highlighted one shows 0.9.
        _content.Alpha = Math.Min(_targetAlpha, share);
    }
}
