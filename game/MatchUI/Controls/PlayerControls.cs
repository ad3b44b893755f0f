using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>
/// The local player's input in a match. It reads one source a frame, removes what the game blocks at the moment, and passes the rest to the
/// player. Each block lasts until its owner removes it. It runs before everything that shows the player, so that the weapon, the zoom and the
/// display change in the same frame.
/// </summary>
[HookOrder(-10)]
public sealed class PlayerControls : Component
{
    public const string Scene = "Controls";

    private static readonly PerApp<PlayerControls?> _instance = new();

    [Field]
    private InputSource _sourceType = InputSource.TouchScreen;

    private readonly HashSet<object> _movementBlockers = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<object> _shootingBlockers = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<object> _dropBlockers = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<object> _controlsBlockers = new(ReferenceEqualityComparer.Instance);
    private KeyboardControl _keyboard = null!;
    private TouchController _touch = null!;
    private IInputSimulator? _simulator;
    private ControlsSettings _controlsSettings = null!;

    /// <summary>The frame in which the last screen was closed. The click that has closed it must not fire as well.</summary>
    private int _closingFrame = -1;

    public static PlayerControls? Instance => _instance.Value;

    /// <summary>The player who is controlled or watched.</summary>
    public PlayerController? Player { get; private set; }
    public HUDView Hud { get; private set; } = null!;
    public InputSource SourceType => _sourceType;

    /// <summary>Called with each frame's input before the player gets it. The handler can change it.</summary>
    public Action<PlayerInput>? InputReady { get; set; }

    /// <summary>Loads the controls from the scene with the given name. Call this once for each match.</summary>
    public static IEnumerator Load(Transform canvas, string name)
    {
        if (Instance != null)
            throw new InvalidOperationException("PlayerControls already exists!");
        yield return PrefabLoader.Instance.Load<PlayerControls>(name);
        var controls = PrefabLoader.Instance.Take<PlayerControls>(canvas, active: true);
        _instance.Value = controls;
        controls.ApplySettings(ControlsSettingsManager.Instance.Settings);
        ControlsSettingsManager.Instance.SettingsChanged += controls.ApplySettings;
        Dialogs.OpenChanged += controls.OnDialogs;
    }

    protected override void OnCreated()
    {
        _keyboard = AddComponent<KeyboardControl>();
        _touch = this.GetRequireComponent<TouchController>();
        _touch.Setup();
        Hud = this.GetRequireComponent<HUDView>();
        Hud.Setup(_touch);
        ApplySettings(ControlsSettingsManager.CreateDefault());
        SetSourceType(Device.HasTouch && _sourceType == InputSource.Keyboard ? InputSource.TouchScreen : _sourceType);
    }

    protected override void OnDestroyed()
    {
        Dialogs.OpenChanged -= OnDialogs;
        if (ControlsSettingsManager.HasInstance)
            ControlsSettingsManager.Instance.SettingsChanged -= ApplySettings;
        if (_instance.Value == this)
            _instance.Value = null;
    }

    private void OnDialogs(bool areOpen)
    {
        if (areOpen)
            AddControlsBlocker(nameof(Dialogs));
        else
            RemoveControlsBlocker(nameof(Dialogs));
    }

    public void ApplySettings(ControlsSettings controlsSettings)
    {
        ArgumentNullException.ThrowIfNull(controlsSettings);
        _controlsSettings = controlsSettings;
        _touch.ApplySettings(controlsSettings);
        _keyboard.CrouchMode = controlsSettings.CrouchButtonMode;
        Hud.ApplySettings(controlsSettings);
    }

    public void SetPlayer(PlayerController? player)
    {
        Player = player;
        Hud.SetPlayer(player);
        HoldPointer();
        _keyboard.StandUp();
        if (_sourceType == InputSource.TouchScreen)
            _touch.StandUp();
    }

    /// <summary>Lets a bot control the player.</summary>
    public void SetSimulator(IInputSimulator simulator)
    {
        _simulator = simulator;
        SetSourceType(InputSource.InputSimulator);
    }

    public void SetSourceType(InputSource source)
    {
        if (source == InputSource.InputSimulator)
            _simulator ??= this.GetRequireComponent<RandomInputsSimulator>();
        _sourceType = source;
        _touch.SetLayoutShown(source == InputSource.TouchScreen);
    }

    /// <summary>Blocks moving and shooting, but not looking around.</summary>
    public void AddInputBlocker(object owner)
    {
        _movementBlockers.Add(owner);
        _shootingBlockers.Add(owner);
    }

    public void RemoveInputBlocker(object owner)
    {
        _movementBlockers.Remove(owner);
        _shootingBlockers.Remove(owner);
    }

    /// <summary>False while players wait for a round to begin.</summary>
    public bool CanMove => _movementBlockers.Count == 0;

    public void AddDropBlocker(object owner) => _dropBlockers.Add(owner);

    public void RemoveDropBlocker(object owner) => _dropBlockers.Remove(owner);

    /// <summary>Whether a screen is open over the match.</summary>
    public bool IsBlocked => _controlsBlockers.Count > 0;

    /// <summary>Blocks everything except crouching, so that players don't stand up when a menu opens.</summary>
    public void AddControlsBlocker(object owner)
    {
        _controlsBlockers.Add(owner);
        HoldPointer();
    }

    public void RemoveControlsBlocker(object owner)
    {
        if (_controlsBlockers.Remove(owner))
            _closingFrame = Time.FrameCount;
        HoldPointer();
    }

    /// <summary>Captures the mouse while the player plays, and releases it otherwise.</summary>
    private void HoldPointer() => Input.PointerCaptured = Player != null && Player.IsMine && _controlsBlockers.Count == 0;

    protected override void OnFrame()
    {
        if (Player == null)
            return;
        var input = BuildInput(Player.Weaponry.CurrentWeapon);
        input.Look *= Sensitivity(Player.Weaponry.CurrentWeapon);
        if (!Player.IsMine)
            return;
        InputReady?.Invoke(input);
        Player.ApplyInput(input, Time.Delta);
    }

    /// <summary>Reads the keyboard and mouse input without blocking or scaling.</summary>
    public PlayerInput ReadKeyboard() => _keyboard.ReadInput();

    /// <summary>The touch input of the last frame without blocking or scaling.</summary>
    public PlayerInput TouchInput => _touch.CurrentInput;

    private PlayerInput ReadSource() =>
        _sourceType switch
        {
            InputSource.Keyboard => _keyboard.ReadInput(),
            InputSource.TouchScreen => ReadTouch(),
            InputSource.InputSimulator => _simulator!.ReadInput(),
            _ => throw new ArgumentOutOfRangeException(nameof(SourceType), _sourceType, null),
        };

    private PlayerInput ReadTouch()
    {
        _touch.UpdateInput();
        return _touch.CurrentInput;
    }

    private PlayerInput BuildInput(WeaponController? weapon)
    {
        var input = ReadSource();
        if (_controlsBlockers.Count > 0)
        {
            var neutral = PlayerInput.Neutral;
            neutral.Crouch = input.Crouch;
            return neutral;
        }
        if (_sourceType == InputSource.Keyboard && _closingFrame == Time.FrameCount)
            input.Aim = input.Fire = false;
        var (hand, kit) = (weapon as IControlLock, Player!.Weaponry.Kit as IControlLock);
        if (_movementBlockers.Count > 0 || hand is { BlocksMovement: true } || kit is { BlocksMovement: true })
            (input.Jump, input.MoveX, input.MoveY) = (false, 0, 0);
        if (_shootingBlockers.Count > 0 || hand is { BlocksFire: true } || kit is { BlocksFire: true })
            input.Aim = input.Fire = false;
        if (_dropBlockers.Count > 0 || hand is { BlocksDrop: true } || kit is { BlocksDrop: true })
            input.Drop = false;
        return input;
    }

    private float Sensitivity(WeaponController? weapon) =>
        weapon is ISightedGun { AimingSensitivity: { } share } ? share * _controlsSettings.ScopeSensitivity : _controlsSettings.Sensitivity;
}
