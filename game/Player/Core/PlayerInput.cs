namespace Korvanth.Vashmere.Controls;

/// <summary>The player's input of one frame.</summary>
public sealed class PlayerInput
{
    private static readonly PerApp<PlayerInput> _neutral = new(() => new PlayerInput());

    public float MoveX;
    public float MoveY;
    public bool Crouch;
    public bool Reload;

    /// <summary>The slot of the weapon to take in hand. -1 for none.</summary>
    public int WeaponSlot = -1;
    public bool Aim;
    public bool Fire;
    public bool Jump;
    public bool Drop;
    public bool Action;
    public bool Inspect;
    public bool Pickup;

    /// <summary>Pitch and yaw in degrees. Positive pitch looks up.</summary>
    public Vector2 Look;

    /// <summary>The input can affect other players.</summary>
    public bool IsActing => Jump || Fire || !Maths.Approximately(MoveX, 0) || !Maths.Approximately(MoveY, 0);

    /// <summary>No input at all. The same object is reused for every call.</summary>
    public static PlayerInput Neutral
    {
        get
        {
            var neutral = _neutral.Value;
            neutral.Crouch = neutral.Reload = neutral.Inspect = neutral.Pickup = false;
            neutral.Aim = neutral.Fire = neutral.Jump = neutral.Drop = false;
            neutral.MoveX = neutral.MoveY = 0;
            neutral.WeaponSlot = -1;
            return neutral;
        }
    }
}
