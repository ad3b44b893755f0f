namespace Korvanth.Vashmere.Core;

/// <summary>The team of a player. The names are part of property keys, and the numbers are sent.</summary>
public enum Team : byte
{
    None = 0,

    /// <summary>Terrorists.</summary>
    Tr = 1,

    /// <summary>Counter-terrorists.</summary>
    Ct = 2,
    Spectator = 3,
}
