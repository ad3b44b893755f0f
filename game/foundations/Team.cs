namespace Korvanth.Vashmere.Core;

/// <summary>A player's team. Property keys contain the names, and messages contain the numbers: change neither.</summary>
public enum Team : byte
{
    None = 0,

    /// <summary>Terrorists.</summary>
    Tr = 1,

    /// <summary>Counter-terrorists.</summary>
    Ct = 2,
    Spectator = 3,
}
