/*
 * Connects the buttons and the slider of a training panel to an AimTrainingMainController.
 * OnCreated builds the two button groups, and Init binds the switches, the sensitivity buttons and
 * the slider to their actions. The lists of modes and difficulties come from outside as
 * ScreenButtonInfo. The panel does not track the running drill: callers move the switches with the
 * Advance methods and OnModeStopped, and have the lists reread with the Refresh methods.
 */
namespace Korvanth.Vashmere.Match.Training;

/// <summary>The panel on which the player chooses a drill, its difficulty, the dummies' armour and their own sensitivity.</summary>
public sealed class AimTrainingInteractableScreen : Component
{
    /// <summary>
    /// The labels "+0.1" and "-0.1" in Init are written by hand, so change them together with this
    /// value.
    /// </summary>
    private const float SensitivityStep = 0.1f;

    [Field]
    private SwitchButton _switchModeStateButton = null!;

    [Field]
    private SwitchButton _switchArmorStateButton = null!;

    [Field]
    private ScreenButton _modeButtonTemplate = null!;

    [Field]
    private ScreenButton _difficultyButtonTemplate = null!;

    /// <summary>Only shown while a developer tests the level.</summary>
    [Field]
    private ClickScreenButton _toolsWindowButton = null!;

    [Field]
    private ClickScreenButton _increaseSensivityButton = null!;

    [Field]
    private ClickScreenButton _decreaseSensivityButton = null!;

    [Field]
    private ClickScreenButton _saveSensivitySettings = null!;

    [Field]
    private ClickScreenButton _resetSensivitySettings = null!;

    [Field]
    private InteractableSlider _sensivitySlider = null!;

    private readonly List<ScreenButtonInfo> _modes = [];
    private ScreenButtonGroup _modeButtons = null!;
    private ScreenButtonGroup _difficultyButtons = null!;

    protected override void OnCreated()
    {
        _modeButtons = new(_modeButtonTemplate);
        _difficultyButtons = new(_difficultyButtonTemplate);
    }

    /// <summary>
    /// Call it once, since binding the slider subscribes it to the settings each time.
    /// </summary>
    public void Init(AimTrainingMainController range)
    {
        // State 0 starts and state 1 stops. A click only runs the action; the label stays until
        // AdvanceModeSwitch or OnModeStopped is called.
        _switchModeStateButton.Setup(range.StartMode, range.StopMode);
        _switchArmorStateButton.Setup(() => range.SetArmor(true), () => range.SetArmor(false));
        _increaseSensivityButton.Setup("+0.1", () => _sensivitySlider.AddSensitivity(SensitivityStep));
        _decreaseSensivityButton.Setup("-0.1", () => _sensivitySlider.AddSensitivity(-SensitivityStep));
        _resetSensivitySettings.Setup(Texts.Get("Training/Reset"), _sensivitySlider.ResetSensitivity);
        _saveSensivitySettings.Setup(Texts.Get("Training/Save"), _sensivitySlider.SaveSensitivity);
        _sensivitySlider.BindHitTrigger();
    }

    /// <summary>Shows a button that opens the tools for testing the level.</summary>
    public void ShowToolsButton(Action open)
    {
        _toolsWindowButton.SceneObject.SetActive(true);
        _toolsWindowButton.Setup(Texts.Get("Training/Weapons"), open);
    }

    public void AddModeButton(ScreenButtonInfo info)
    {
        _modes.Add(info);
        // Apply matches buttons to options by index, so it needs the whole list: a third mode adds
        // one button and sets up all three again.
        _modeButtons.Apply(_modes);
    }

    public void SetDifficultyButtons(IReadOnlyList<ScreenButtonInfo> infos) => _difficultyButtons.Apply(infos);

    /// <summary>
    /// Needed after the selection has changed, because each button keeps the result of its last
    /// IsSelected call.
    /// </summary>
    public void RefreshModes() => _modeButtons.RefreshAll();

    public void RefreshDifficulties() => _difficultyButtons.RefreshAll();

    public void AdvanceModeSwitch() => _switchModeStateButton.Advance();

    public void AdvanceArmorSwitch() => _switchArmorStateButton.Advance();

    /// <summary>Called when a drill was stopped or has ended.</summary>
    public void OnModeStopped() => _switchModeStateButton.ResetState();
}
