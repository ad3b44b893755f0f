namespace Korvanth.Vashmere.Weapons;

/// <summary>What its carrier does with the bomb. The numbers travel.</summary>
public enum BombState : byte
{
    None,
    Planting,

    /// <summary>The player takes it out.</summary>
    Switching,

    /// <summary>The player takes it out with the next step.</summary>
    TryToSwitch,
    Ready,
}
