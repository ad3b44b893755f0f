namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An upright ring in the air through which something can be thrown. Its object is called by its name and its points.</summary>
public sealed class Gate : Piece
{
    /// <summary>The side that owns it: the others score here.</summary>
    public Side Side;
    public int Points = 1;
    public float Radius = 1;
}
