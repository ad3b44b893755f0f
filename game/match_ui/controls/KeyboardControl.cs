using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Controls;

/// <summary>What keys and mouse say in this frame.</summary>
public sealed class KeyboardControl : Component
{
    private const float WalkShare = 0.4f;
    private const float LookPerAxis = 5;

    /// <summary>In the order of the weapon slots, from 1.</summary>
    private static readonly Key[] _slotKeys = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8];

    private bool _isCrouched;

    /// <summary>Whether the key is pressed once or held.</summary>
    public ButtonMode CrouchMode { get; set; } = ButtonMode.Hold;

    private bool ReadCrouch()
    {
        if (CrouchMode == ButtonMode.Hold)
            return Keys.Held(GameKey.Crouch);
        if (Keys.Down(GameKey.Crouch))
            _isCrouched = !_isCrouched;
        return _isCrouched;
    }

    /// <summary>Somebody else is steered now.</summary>
    public void StandUp() => _isCrouched = false;

    /// <summary>The wheel goes round through what the player carries.</summary>
    private static int SlotBeside(bool towardsFirst) =>
        PlayerControls.Instance is { Player: { } player } ? player.Weaponry.SlotBeside(towardsFirst) : -1;

    /// <summary>A tap that is over within a slow frame counts as well.</summary>
    public PlayerInput ReadInput()
    {
        var input = new PlayerInput
        {
            WeaponSlot =
                Array.FindLastIndex(_slotKeys, Input.KeyDown) is var last and >= 0 ? last + 1
                : Input.Wheel != 0 ? SlotBeside(towardsFirst: Input.Wheel > 0)
                : -1,
            Reload = Keys.Down(GameKey.Reload),
            Fire = Input.MouseHeld(0) || Input.MouseDown(0),
            Aim = Input.MouseDown(1),
            Crouch = ReadCrouch(),
            Jump = Keys.Held(GameKey.Jump) || Keys.Down(GameKey.Jump),
            Drop = Keys.Down(GameKey.Drop),
            Action = Keys.Held(GameKey.Use),
            Pickup = Keys.Held(GameKey.Use),
            Inspect = Keys.Down(GameKey.Inspect),
            Look = new Vector2(Input.Axis("Mouse Y"), Input.Axis("Mouse X")) * LookPerAxis,
        };
        var move = new Vector2(Input.Axis("Horizontal"), Input.Axis("Vertical"));
        if (move.Length() > 1)
            move = Vector2.Normalize(move);
        if (Keys.Held(GameKey.Walk))
            move *= WalkShare;
        (input.MoveX, input.MoveY) = (move.X, move.Y);
        return input;
    }
}
