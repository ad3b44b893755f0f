namespace Korvanth.Vashmere.Weapons;

/// <summary>What its carrier does with the bomb. The numbers travel.</summary>
public enum BombState : byte
{
    None,
    Planting,

    /// <summary>He takes it out.</summary>
    Switching,

    /// <summary>He will, with the next step.</summary>
    TryToSwitch,
    Ready,
}
