namespace Korvanth.Vashmere.Level;

/// <summary>Names of game modes, as rooms carry them.</summary>
public sealed class GameModes
{
    public string[] Values = [];
}
