/*
 * Edits the control settings as a draft that lives in the controls and in _crosshair. OnOpen fills
 * the controls from the manager's settings and then attaches handlers that mark the tab as
 * changed; OnClose detaches them and closes the editors. ApplyInternal copies the draft into
 * _settings and saves it, so values not applied are dropped when the tab is opened again. The
 * crosshair has two editors of its own, which hand back a whole CrosshairSettings, and the layout
 * editor opens only through Apply.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The settings for mouse, crosshair and touch screen.</summary>
public sealed class ControlsSettingsController : SettingsTabController<ControlsSettingsController>
{
    [Field]
    private FloatSlider _sensitivitySlider = null!;

    [Field]
    private FloatSlider _scopeSensitiviySlider = null!;

    [Field]
    private FloatSlider _accelerationSlider = null!;

    [Field]
    private BooleanButtonGroup _jumpTypeField = null!;

    [Field]
    private JoystickTypeField _joysticTypeField = null!;

    [Field]
    private ShootingModeField _shootingModeField = null!;

    [Field]
    private CrosshairColorField _crosshairColorField = null!;

    [Field]
    private CrosshairTypeField _crosshairTypeField = null!;

    [Field]
    private Toggle _grenadeSecondsButtonToggle = null!;

    [Field]
    private ButtonModeField _crouchButtonModeField = null!;

    [Field]
    private Button _customizationButton = null!;

    [Field]
    private ControlsCustomizationController _customizationController = null!;

    [Field]
    private CrosshairTypeEditor _crosshairTypeEditor = null!;

    [Field]
    private CrosshairColorEditor _crosshairColorEditor = null!;

    /// <summary>The settings for touch screens. Other players don't see them.</summary>
    [Field]
    private CanvasGroup _touchGroup = null!;

    /// <summary>
    /// Taken from the manager at each opening and written to only in ApplyInternal.
    /// </summary>
    private ControlsSettings _settings = null!;
    /// <summary>
    /// The crosshair as chosen so far, perhaps not yet applied. ApplyInternal doesn't read it back
    /// from a control as it does the other values, so it is kept here.
    /// </summary>
    private CrosshairSettings _crosshair = null!;

    /// <summary>
    /// Call it once, as every call adds the click and selection handlers again.
    /// </summary>
    public override void Initialize()
    {
        base.Initialize();
        _sensitivitySlider.SetRange(ControlsSettings.SensitivityMin, ControlsSettings.SensitivityMax);
        _scopeSensitiviySlider.SetRange(ControlsSettings.SensitivityMin, ControlsSettings.SensitivityMax);
        _accelerationSlider.SetRange(ControlsSettings.AccelerationMin, ControlsSettings.AccelerationMax);
        _jumpTypeField.SetFormatter(isDoubleTap => Texts.Get(isDoubleTap ? "Common/DoubleTap" : "Common/Button"));
        _jumpTypeField.SetModels([true, false]);
        _joysticTypeField.SetModels([JoystickType.FreeTouch, JoystickType.Fixed, JoystickType.Floating]);
        _shootingModeField.SetModels([ShootingMode.ButtonOnly, ShootingMode.ZoneOnly, ShootingMode.ButtonAndZone]);
        _crouchButtonModeField.SetModels([ButtonMode.Toggle, ButtonMode.Hold]);
        // Reads _crosshair at the click, so the editor starts from the latest choice even if it
        // isn't applied.
        _crosshairTypeField.EditRequested = () => _crosshairTypeEditor.Open(_crosshair);
        _crosshairColorField.EditRequested = () => _crosshairColorEditor.Open(_crosshair);
        _customizationController.Initialize();
        _customizationButton.Clicked += OpenCustomization;
        _crosshairTypeEditor.Initialize();
        _crosshairTypeEditor.ValueSelected += OnCrosshairSelected;
        _crosshairColorEditor.Initialize();
        _crosshairColorEditor.ValueSelected += OnCrosshairSelected;
        (_touchGroup.Interactable, _touchGroup.Alpha) = (Device.HasTouch, Device.HasTouch ? 1 : 0);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _settings = ControlsSettingsManager.Instance.Settings;
        Show(_settings);
        // Show has to run before this, or filling the controls could mark the tab as changed.
        foreach (var slider in (FloatSlider[])[_sensitivitySlider, _scopeSensitiviySlider, _accelerationSlider])
            slider.ValueChanged = _ => MarkChanged();
        _jumpTypeField.ValueChanged = _ => MarkChanged();
        _joysticTypeField.ValueChanged = _ => MarkChanged();
        _shootingModeField.ValueChanged = _ => MarkChanged();
        _crouchButtonModeField.ValueChanged = _ => MarkChanged();
        _grenadeSecondsButtonToggle.Changed = _ => MarkChanged();
    }

    protected override void OnClose()
    {
        // Without handlers, nothing that moves a control while the tab is closed can mark it as
        // changed.
        foreach (var slider in (FloatSlider[])[_sensitivitySlider, _scopeSensitiviySlider, _accelerationSlider])
            slider.ValueChanged = null;
        _jumpTypeField.ValueChanged = null;
        _joysticTypeField.ValueChanged = null;
        _shootingModeField.ValueChanged = null;
        _crouchButtonModeField.ValueChanged = null;
        _grenadeSecondsButtonToggle.Changed = null;
        // The editors open above the tab and could otherwise stay open without it.
        _customizationController.Close();
        _crosshairTypeEditor.Close();
        _crosshairColorEditor.Close();
    }

    /// <summary>If an editor is open above the tab, closes the editor instead of the tab.</summary>
    public override void CanClose(Action<bool> canClose)
    {
        // Closes one editor per call. The tab itself can close only on a later call, when none is
        // open.
        if (_customizationController.IsOpened)
            _customizationController.CloseIfAllowed();
        else if (_crosshairTypeEditor.IsOpened)
            _crosshairTypeEditor.CloseIfAllowed();
        else if (_crosshairColorEditor.IsOpened)
            _crosshairColorEditor.CloseIfAllowed();
        else
        {
            // The base class takes over the callback here; without the return it would also get
            // the false below.
            base.CanClose(canClose);
            return;
        }
        canClose(false);
    }

    public override void Reset()
    {
        // Fills in the defaults without storing them; they still have to be applied.
        Show(ControlsSettingsManager.CreateDefault());
        MarkChanged();
    }

    /// <summary>
    /// Used for stored and default settings alike. A new setting needs a line here and in
    /// ApplyInternal, and a handler in OnOpen and OnClose, or it is not shown, saved or noticed as
    /// changed.
    /// </summary>
    private void Show(ControlsSettings settings)
    {
        _sensitivitySlider.SetValue(settings.Sensitivity);
        _scopeSensitiviySlider.SetValue(settings.ScopeSensitivity);
        _accelerationSlider.SetValue(settings.Acceleration);
        _jumpTypeField.SetValue(settings.JumpByDoubleTap);
        _joysticTypeField.SetValue(settings.JoysticType);
        _shootingModeField.SetValue(settings.ShootingMode);
        _crouchButtonModeField.SetValue(settings.CrouchButtonMode);
        _grenadeSecondsButtonToggle.Value = settings.IsGrenadeSecondButtonEnabled;
        Show(settings.CrosshairSettings);
    }

    private void Show(CrosshairSettings crosshair)
    {
        _crosshair = crosshair;
        _crosshairColorField.Show(crosshair);
        _crosshairTypeField.Show(crosshair);
    }

    /// <summary>
    /// Both editors end here. The choice goes into the draft and the two crosshair fields, and is
    /// saved only by ApplyInternal.
    /// </summary>
    private void OnCrosshairSelected(CrosshairSettings crosshair)
    {
        Show(crosshair);
        MarkChanged();
    }

    /// <summary>Opens the layout editor. Changes are applied first, because it uses the stored settings.</summary>
    private void OpenCustomization() => Apply(() => _customizationController.Open());

    protected override IEnumerator ApplyInternal()
    {
        _settings.Sensitivity = _sensitivitySlider.Value;
        _settings.ScopeSensitivity = _scopeSensitiviySlider.Value;
        _settings.Acceleration = _accelerationSlider.Value;
        _settings.JumpByDoubleTap = _jumpTypeField.Value;
        _settings.JoysticType = _joysticTypeField.Value;
        _settings.ShootingMode = _shootingModeField.Value;
        _settings.CrosshairSettings = _crosshair;
        _settings.IsGrenadeSecondButtonEnabled = _grenadeSecondsButtonToggle.Value;
        _settings.CrouchButtonMode = _crouchButtonModeField.Value;
        // Everything is copied before this, so that one save stores all values together.
        yield return ControlsSettingsManager.Instance.Save(_settings);
    }
}
