namespace Korvanth.Vashmere.Core;

/// <summary>A player's team. The names are parts of property keys, the numbers travel.</summary>
public enum Team : byte
{
    None = 0,

    /// <summary>Terrorists.</summary>
    Tr = 1,

    /// <summary>Counter-terrorists.</summary>
    Ct = 2,
    Spectator = 3,
}
