namespace Korvanth.Vashmere.Level;

/// <summary>The names of the game modes in the properties of rooms.</summary>
public sealed class GameModes
{
    public string[] Values = [];
}
