namespace Korvanth.Vashmere.Player;

/// <summary>Knows whether a player is in a place with an echo.</summary>
public sealed class PlayerReverberationListener : Component
{
    private bool _isInside;

    [Runtime]
    public int listenerValue;

    public Action<bool>? InsideChanged { get; set; }

    /// <summary>The amount of reverberation in the player's sounds. It is always 0, because no level has an echo.</summary>
    public float Room => 0;

    public void SetInside(bool value)
    {
        if (value == _isInside)
            return;
        _isInside = value;
        InsideChanged?.Invoke(value);
    }
}
