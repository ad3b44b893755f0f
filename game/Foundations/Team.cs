using Korvanth.Rooms.Match;

namespace Korvanth.Vashmere.Core;

/// <summary>A player's team. Property keys contain the names, and messages contain the numbers: change neither.</summary>
public enum Team : byte
{
    None = (byte)Side.None,

    /// <summary>The raiders. In names they are the terrorists.</summary>
    Tr = (byte)Side.Tr,

    /// <summary>The guards. In names they are the counter-terrorists.</summary>
    Ct = (byte)Side.Ct,
    Spectator = (byte)Side.Spectator,
}
