/*
 * Turns the place of a hit on the bar into a sensitivity and writes it straight into the shared
 * ControlsSettings. OnShot, AddSensitivity and ResetSensitivity all go through SetSensitivity,
 * which clamps the value and redraws the bar. BindHitTrigger must run first, because it loads the
 * saved value and listens for changed settings.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>Sets the player's sensitivity by a shot at its bar. It takes effect at once but is lost unless it is saved.</summary>
public sealed class InteractableSlider : InteractableScreenObject
{
    /// <summary>The sensitivity at the end of the bar.</summary>
    private const float Full = 4.9f;

    [Field]
    private Image _image = null!;

    [Field]
    private Label _valueText = null!;

    /// <summary>Marks the saved value.</summary>
    [Field]
    private Transform _arrow = null!;

    /// <summary>
    /// Set only in OnSettingsLoaded, so ResetSensitivity returns to the value from the last such
    /// call.
    /// </summary>
    private float _saved;
    private bool _isSaving;

    private static ControlsSettings Current => ControlsSettingsManager.Instance.Settings;

    public override void BindHitTrigger()
    {
        ControlsSettingsManager.Instance.SettingsChanged += OnSettingsLoaded;
        // The event reports only later changes, so the present settings are shown by hand.
        OnSettingsLoaded(Current);
        OnHit = OnShot;
        FitCollider();
    }

    protected override void OnDestroyed()
    {
        // Without this, a manager that outlives the bar would keep calling a destroyed component.
        if (ControlsSettingsManager.HasInstance)
            ControlsSettingsManager.Instance.SettingsChanged -= OnSettingsLoaded;
    }

    private void OnSettingsLoaded(ControlsSettings settings)
    {
        _saved = settings.Sensitivity;
        ShowSaved();
        Show(_saved);
    }

    // Unlike buttons, the bar reacts to every shot of a burst.
    private void OnShot(RayHit hit, float distance, HitParameters shot)
    {
        PlayClickSound();
        var area = ((CanvasRect)Transform).Rect;
        // The local X becomes a share of the width. On a bar from -1 to 1, a hit at 0 gives (0 +
        // 1) / 2 * 4.9 = 2.45.
        SetSensitivity((Transform.InverseTransformPoint(hit.Point).X - area.X) / area.Width * Full);
    }

    protected override void OnClick() { }

    public void AddSensitivity(float step) => SetSensitivity(Current.Sensitivity + step);

    public void ResetSensitivity() => SetSensitivity(_saved);

    public void SaveSensitivity()
    {
        // Further requests are dropped while a save is running.
        if (!_isSaving)
            StartRoutine(Save());
    }

    private IEnumerator Save()
    {
        _isSaving = true;
        yield return ControlsSettingsManager.Instance.Save(Current);
        _isSaving = false;
    }

    private void SetSensitivity(float value)
    {
        Current.Sensitivity = Math.Clamp(value, ControlsSettings.SensitivityMin, ControlsSettings.SensitivityMax);
        Show(Current.Sensitivity);
    }

    private void Show(float value)
    {
        _image.Fill = value / Full;
        _valueText.Text = value.ToString("0.00");
    }

    private void ShowSaved()
    {
        var area = ((CanvasRect)Transform).Rect;
        _arrow.LocalPosition = _arrow.LocalPosition with { X = area.X + area.Width * Math.Clamp(_saved / Full, 0, 1) };
    }
}
