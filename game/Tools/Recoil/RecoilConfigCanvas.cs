/*
 * Connects the buttons and gauges of the recoil test with the code that drives it. Clicks go out
 * through the events, while values come in through the Show methods and SetDispersionButton, which
 * write straight to the widgets. No value is read from a gun here, so the caller has to push each
 * change. Only the damage colour changes by itself, as it fades every frame.
 */
using System.Globalization;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows the current recoil, dispersion and damage of the gun next to the recoil wall.</summary>
public sealed class RecoilConfigCanvas : Component
{
    private const float MaxDispersionAngle = 15;
    private const float FullDamage = 100;

    /// <summary>How fast the colour of the last hit fades, as a fraction per second.</summary>
    private const float Fading = 0.3f;

    private static readonly Color _on = new(0.2f, 0.8f, 0.3f);
    private static readonly Color _off = new(0.9f, 0.25f, 0.2f);

    /// <summary>
    /// The events start with an empty handler, so they can be raised without a null check when
    /// nobody has subscribed.
    /// </summary>
    public event Action OnClearClickEvent = static () => { };
    public event Action OnNearClickEvent = static () => { };
    public event Action OnMiddle1ClickEvent = static () => { };
    public event Action OnMiddle2ClickEvent = static () => { };
    public event Action OnFarClickEvent = static () => { };
    public event Action OnDispersionOffClickEvent = static () => { };

    [Field]
    private Image _recoilProgressImage = null!;

    [Field]
    private Image _dispersionAngleImage = null!;

    [Field]
    private Graphic _damageIndicator = null!;

    [Field]
    private Graphic _dispersionButtonImg = null!;

    [Field]
    private Label _damage = null!;

    [Field]
    private Label _angularDispersion = null!;

    [Field]
    private Color _maxDamageColor;

    [Field]
    private Color _minDamageColor;

    /// <summary>Blends the two colours by the damage, as a fraction of a player's health.</summary>
    [Field]
    private Curve _colorCurve = new();

    [Field]
    private Button _clear = null!;

    [Field]
    private Button _near = null!;

    [Field]
    private Button _middle1 = null!;

    [Field]
    private Button _middle2 = null!;

    [Field]
    private Button _far = null!;

    [Field]
    private Button _dispersion = null!;

    protected override void OnCreated()
    {
        // The lambda reads the event at the time of the click, so handlers that subscribe after
        // this method has run are called too.
        _clear.Clicked += () => OnClearClickEvent();
        _near.Clicked += () => OnNearClickEvent();
        _middle1.Clicked += () => OnMiddle1ClickEvent();
        _middle2.Clicked += () => OnMiddle2ClickEvent();
        _far.Clicked += () => OnFarClickEvent();
        _dispersion.Clicked += () => OnDispersionOffClickEvent();
    }

    /// <summary>
    /// Each frame covers a share of the distance still left to white, so the fade slows down
    /// towards its end. A frame of 0.02 s covers 0.6 percent.
    /// </summary>
    protected override void OnFrame() => _damageIndicator.Color = Color.Lerp(_damageIndicator.Color, Color.White, Time.Delta * Fading);

    public void ShowRecoilProgress(float progress) => _recoilProgressImage.Fill = progress;

    public void ShowDamage(int damage)
    {
        // A damage of 50 evaluates the curve at 0.5. A curve result of 0 gives the minimum colour,
        // 1 the maximum.
        _damageIndicator.Color = Color.Lerp(_minDamageColor, _maxDamageColor, _colorCurve.Evaluate(damage / FullDamage));
        _damage.Text = $"chest damage : {damage}";
    }

    public void SetDispersionButton(bool isOn) => _dispersionButtonImg.Color = isOn ? _on : _off;

    /// <param name="angle">In degrees.</param>
    public void ShowDispersionAngle(float angle)
    {
        // 7.5 degrees fill half of the image.
        _dispersionAngleImage.Fill = angle / MaxDispersionAngle;
        // The invariant culture keeps a point as the decimal sign in every locale, so 3.5 is shown
        // as "03.50".
        _angularDispersion.Text = angle.ToString("00.00", CultureInfo.InvariantCulture);
    }
}
