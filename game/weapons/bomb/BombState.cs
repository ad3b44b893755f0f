namespace Korvanth.Vashmere.Weapons;

/// <summary>What the carrier does with the bomb. The numbers are sent.</summary>
public enum BombState : byte
{
    None,
    Planting,

    /// <summary>The player takes the bomb in hand.</summary>
    Switching,

    /// <summary>The player takes the bomb in hand in the next step.</summary>
    TryToSwitch,
    Ready,
}
