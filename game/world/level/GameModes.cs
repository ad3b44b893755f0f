namespace Korvanth.Vashmere.Level;

/// <summary>The names of game modes, as rooms store them.</summary>
public sealed class GameModes
{
    public string[] Values = [];
}
