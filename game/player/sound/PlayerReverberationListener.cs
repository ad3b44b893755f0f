namespace Korvanth.Vashmere.Player;

/// <summary>Knows whether a player is where it echoes.</summary>
public sealed class PlayerReverberationListener : Component
{
    private bool _isInside;

    [Runtime]
    public int listenerValue;

    public Action<bool>? InsideChanged { get; set; }

    /// <summary>How much of a room is heard in the player's sounds. Always 0: the mixer adds the echo.</summary>
    public float Room => 0;

    public void SetInside(bool value)
    {
        if (value == _isInside)
            return;
        _isInside = value;
        InsideChanged?.Invoke(value);
    }
}
