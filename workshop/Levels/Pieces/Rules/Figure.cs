namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A character who stands there in pictures of the level, but not in the game.</summary>
public sealed class Figure : Piece
{
    public Side Side;
    public string In = ""; // the names of the views that show the character; empty: all
}
