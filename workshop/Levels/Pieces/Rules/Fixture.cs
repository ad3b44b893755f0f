namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Something of the game's own that stands in this level alone, by the path of its template.</summary>
public sealed class Fixture : Piece
{
    public string Template = "";
}
