/*
 * Turns the touch zones into one PlayerInput per frame. Setup registers the zones with a
 * TouchHandler and subscribes to their events, and must run before UpdateInput. UpdateInput lets
 * the handler pass out touches, during which event handlers write single actions such as aiming or
 * dropping into CurrentInput, and then polls the zones that are held, such as the joystick.
 * ApplySettings decides which zones take input, where they lie and how they behave.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Controls;

/// <summary>The touch controls. Applies the player's layout and reads the input.</summary>
public sealed class TouchController : Component
{
    /// <summary>The area of the controls. It covers the whole screen.</summary>
    [Field]
    private CanvasRect _interactiveArea = null!;

    [Field]
    private AimingArea _aimingArea = null!;

    [Field]
    public ItemSelectArea WeaponSelectArea = null!;

    [Field]
    public ItemSelectArea GrenadeSelectArea = null!;

    [Field]
    private FloatingJoystick _joystick = null!;

    [Field]
    private ShootArea _shootArea = null!;

    [Field]
    private DoubleTapArea _jumpDoubleTapArea = null!;

    [Field]
    private InteractableButton _shootButton = null!;

    [Field]
    private InteractableButton _jumpButton = null!;

    [Field]
    private InteractableButton _aimButton = null!;

    [Field]
    private ClingingButton _crouchButton = null!;

    [Field]
    private InteractableButton _actionButton = null!;

    [Field]
    private InteractableButton _dropButton = null!;

    [Field]
    private InteractableButton _pickupButton = null!;

    private TouchHandler _handler = null!;
    private bool _buttonsShown = true;

    /// <summary>The input of the last frame. It is a new object each frame.</summary>
    public PlayerInput CurrentInput { get; private set; } = new();

    public void Setup()
    {
        _handler = AddComponent<TouchHandler>();
        _handler.interactiveArea = _interactiveArea;
        InteractableZone[] zones =
        [
            _aimingArea,
            WeaponSelectArea,
            GrenadeSelectArea,
            _joystick,
            _shootArea,
            _shootButton,
            _jumpButton,
            _aimButton,
            _crouchButton,
            _dropButton,
            _actionButton,
            _pickupButton,
            _jumpDoubleTapArea,
        ];
        foreach (var zone in zones)
            _handler.RegisterZone(zone);
        _handler.Setup();

        WeaponSelectArea.Selected += slot =>
        {
            // Slot 0 comes from a finger lifted in the centre while TapSlot is 0, and here it
            // reloads.
            if (slot == 0)
                CurrentInput.Reload = true;
            else
                CurrentInput.WeaponSlot = slot;
        };
        GrenadeSelectArea.Selected += slot =>
        {
            if (slot != 0)
                CurrentInput.WeaponSlot = slot;
        };
        _aimButton.Pressed += () => CurrentInput.Aim = true;
        _jumpDoubleTapArea.DoubleTapped += () => CurrentInput.Jump = true;
        _dropButton.Pressed += () => CurrentInput.Drop = true;
    }

    /// <summary>Reads the input of this frame.</summary>
    public void UpdateInput()
    {
        // Comes before ProcessFrame, whose events write into this object. Replacing it afterwards
        // would lose aiming, dropping, reloading and weapon choices.
        CurrentInput = new PlayerInput();
        _handler.ProcessFrame();
        var move = _joystick.GetValue();
        (CurrentInput.MoveX, CurrentInput.MoveY) = (move.X, move.Y);
        CurrentInput.Look = new(_aimingArea.GetLookDelta().Y, _aimingArea.GetLookDelta().X);
        CurrentInput.Fire = _shootArea.IsEnabled && _shootArea.IsPressed || _shootButton.IsEnabled && _shootButton.IsPressed;
        // Without the jump button, the value that a double tap wrote during ProcessFrame must
        // stay. Overwriting it with false would disable jumping by double tap.
        if (_jumpButton.IsEnabled)
            CurrentInput.Jump = _jumpButton.IsPressed;
        CurrentInput.Action = _actionButton.IsEnabled && _actionButton.IsPressed;
        CurrentInput.Pickup = _pickupButton.IsEnabled && _pickupButton.IsPressed;
        CurrentInput.Crouch = _crouchButton.IsActive();
    }

    /// <summary>Ends crouching because another player is controlled now.</summary>
    public void StandUp() => _crouchButton.ResetLatch();

    public void SetButtonsShown(bool shown)
    {
        if (_buttonsShown == shown)
            return;
        _buttonsShown = shown;
        _crouchButton.SceneObject.SetActive(shown);
        // Buttons that the settings turned off stay inactive, so showing the others does not bring
        // them back.
        foreach (var button in (InteractableButton[])[_shootButton, _aimButton, _jumpButton])
            if (button.IsEnabled)
                button.SceneObject.SetActive(shown);
    }

    /// <summary>Shows or hides all touch controls.</summary>
    public void SetLayoutShown(bool shown) => _interactiveArea.SceneObject.SetActive(shown);

    public void ApplySettings(ControlsSettings settings)
    {
        _aimingArea.Acceleration = settings.Acceleration;
        // Passing _buttonsShown keeps the button hidden if settings are applied while the buttons
        // are hidden.
        Enable(_jumpButton, !settings.JumpByDoubleTap, _buttonsShown);
        _jumpDoubleTapArea.SetEnabled(settings.JumpByDoubleTap);
        Enable(_shootButton, settings.ShootingMode != ShootingMode.ZoneOnly, _buttonsShown);
        Enable(_shootArea, settings.ShootingMode != ShootingMode.ButtonOnly, isShown: true);
        // Must follow the calls that enable or disable _shootArea, because the split of the screen
        // depends on its IsEnabled.
        ApplyCustomization(settings.CustomSettings);
        // Also makes the joystick measure itself again at its next touch, which picks up the
        // layout just applied.
        _joystick.SetJoystickType(settings.JoysticType);
        _crouchButton.SetMode(settings.CrouchButtonMode);
    }

    private static void Enable(InteractableZone zone, bool enabled, bool isShown)
    {
        zone.SetEnabled(enabled);
        zone.SceneObject.SetActive(enabled && isShown);
    }

    public void ApplyCustomization(ControlsCustomSettings? custom)
    {
        if (custom == null)
            return;
        ControlsSettingsManager.ApplyElement(_joystick.joystickCurcleRect, custom.Joystick);
        // The left part of the screen is divided: the lower part moves the player, and the upper part fires.
        var split = _shootArea.IsEnabled ? ControlsSettingsManager.ClampZone(custom.FireZone) : 1;
        var moving = _joystick.touchTriggerArea;
        // At a split of 0.6, the joystick's area ends at 60% of its parent's height and the firing
        // area's lower anchor is set to the same value. With the firing area disabled, the split
        // is 1 and the joystick's area reaches to the top.
        moving.AnchorMax = moving.AnchorMax with { Y = split };
        if (_shootArea.IsEnabled)
            _shootArea.interactiveZone.AnchorMin = _shootArea.interactiveZone.AnchorMin with { Y = split };
        // Saved places are matched by the button's name, so renaming a button loses its place. A
        // button without an entry stays where it is.
        foreach (var button in GetComponentsInChildren<InteractableButton>())
            if (Array.Find(custom.Buttons, element => element.Name == button.Name) is { } placed)
                ControlsSettingsManager.ApplyElement(button.interactiveZone, placed.Element);
    }
}
