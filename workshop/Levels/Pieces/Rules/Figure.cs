namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Somebody standing there, for pictures only.</summary>
public sealed class Figure : Piece
{
    public Side Side;
    public bool Runs;
    public bool Rests;
    public string In = ""; // names of the views in which he stands; empty: all
}
