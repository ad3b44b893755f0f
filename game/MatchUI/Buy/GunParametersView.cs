/*
 * Fills one row for each gun parameter, with a text and a bar that shows the value as a share of
 * the highest one. SetGuns must come first, because it finds these highest values; ShowGun then
 * takes rows from the pool and divides by them. The position in the parameter table links a
 * parameter, its highest value and its row.
 */
using System.Globalization;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Shows a gun's parameters compared to the best gun of the match.</summary>
public sealed class GunParametersView : View
{
    [Field]
    private Image _ammoSign = null!;

    [Field]
    private Label _magazineAmmoText = null!;

    [Field]
    private Label _ammoText = null!;

    [Field]
    private GunParameterView _parameterPrefab = null!;

    /// <summary>
    /// Each entry holds the term of the label, how to read the value and how to write it. Where the
    /// text is empty, only the bar tells the value. A new entry here gets its row and highest value
    /// without further changes.
    /// </summary>
    private static readonly Parameter[] _parameters =
    [
        new("Gun/Damage", gun => gun.Damage.ChestAndArmsDamage, value => Number(value)),
        new("Gun/FireRate", gun => gun.FireRate, _ => ""),
        new("Gun/RecoilControl", gun => gun.RecoilControl, _ => ""),
        new("Gun/AccurateRange", gun => gun.AccurateRange, value => Number(value) + " m"),
        new("Gun/MovementRate", gun => gun.MovementRate, value => Number(value)),
        new("Gun/ArmorPenetration", gun => gun.ArmorPenetration, value => Number(value)),
        new("Gun/PenetrationPower", gun => gun.PenetrationPower, value => Number(value)),
    ];

    private readonly float[] _maxValues = new float[_parameters.Length];
    private ViewPool<GunParameterView> _pool = null!;

    private sealed record Parameter(string Term, Func<GunParameters, float> Of, Func<float, string> Write);

    /// <summary>
    /// Writes 2.5 with a point, whatever the culture of the system is.
    /// </summary>
    private static string Number(float value) => value.ToString(CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        _pool = new(_parameterPrefab, _parameters.Length);
        // No ammunition is shown until the first gun is.
        _ammoSign.Enabled = _magazineAmmoText.Enabled = _ammoText.Enabled = false;
    }

    /// <summary>
    /// The highest values only rise, so another call adds its guns to the comparison and does not
    /// start a new one.
    /// </summary>
    public void SetGuns(GunParameters[] guns)
    {
        foreach (var gun in guns)
            for (var i = 0; i < _parameters.Length; i++)
                _maxValues[i] = Math.Max(_maxValues[i], _parameters[i].Of(gun));
    }

    public void ShowGun(GunParameters gun)
    {
        Show();
        _ammoSign.Enabled = _magazineAmmoText.Enabled = _ammoText.Enabled = true;
        _magazineAmmoText.Text = Number(gun.Ammunition.MagazineCapacity);
        _ammoText.Text = "/ " + Number(gun.Ammunition.Capacity);
        var rows = _pool.GetMany(_parameters.Length);
        for (var i = 0; i < rows.Length; i++)
        {
            // A value of 30 with a highest value of 120 fills a quarter of the bar. The share
            // stays at or below 1 only for guns that were passed to SetGuns.
            var (parameter, value) = (_parameters[i], _parameters[i].Of(gun));
            // If the value is 0 for all guns of the match, the bar is empty.
            rows[i].Set(Texts.Get(parameter.Term), parameter.Write(value), _maxValues[i] > 0 ? value / _maxValues[i] : 0);
        }
    }
}

/// <summary>One parameter of a gun.</summary>
public sealed class GunParameterView : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _valueText = null!;

    [Field]
    private Image _valueProgressImage = null!;

    /// <summary>
    /// The text holds the value itself, while the share is relative to the other guns, so the two
    /// can't be derived from each other here.
    /// </summary>
    public void Set(string name, string value, float share)
    {
        _nameText.Text = name;
        _valueText.Text = value;
        _valueProgressImage.Fill = share;
    }
}
