using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Controls;

/// <summary>Reads the player's input from keyboard and mouse.</summary>
public sealed class KeyboardControl : Component
{
    private const float WalkShare = 0.4f;
    private const float LookPerAxis = 5;

    /// <summary>The keys of the weapon slots, starting with slot 1.</summary>
    private static readonly Key[] _slotKeys = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8];

    private bool _isCrouched;

    /// <summary>Whether players press or hold the key to crouch.</summary>
    public ButtonMode CrouchMode { get; set; } = ButtonMode.Hold;

    private bool ReadCrouch()
    {
        if (CrouchMode == ButtonMode.Hold)
            return Keys.Held(GameKey.Crouch);
        if (Keys.Down(GameKey.Crouch))
            _isCrouched = !_isCrouched;
        return _isCrouched;
    }

    /// <summary>Ends crouching because another player is controlled now.</summary>
    public void StandUp() => _isCrouched = false;

    /// <summary>Returns the next slot with a weapon for the mouse wheel, and continues at the other end.</summary>
    private static int SlotBeside(bool towardsFirst) =>
        PlayerControls.Instance is { Player: { } player } ? player.Weaponry.SlotBeside(towardsFirst) : -1;

    /// <summary>Reads the input. A key that was pressed and released within one slow frame counts, too.</summary>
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
