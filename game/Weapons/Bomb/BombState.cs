namespace Korvanth.Vashmere.Weapons;

/// <summary>What a player does with the bomb. Messages contain the numbers, so don't change them.</summary>
public enum BombState : byte
{
    None,
    Planting,

    /// <summary>The player is taking it out.</summary>
    Switching,

    /// <summary>The player will start to take it out with the next step.</summary>
    TryToSwitch,
    Ready,
}
