namespace Korvanth.Vashmere.Core;

/// <summary>A player's team. Property keys contain the names, and messages contain the numbers: change neither.</summary>
public enum Team : byte
{
    None = 0,

    /// <summary>The raiders. In names they are the terrorists.</summary>
    Tr = 1,

    /// <summary>The guards. In names they are the counter-terrorists.</summary>
    Ct = 2,
    Spectator = 3,
}
