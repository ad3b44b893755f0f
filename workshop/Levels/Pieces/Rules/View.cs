namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A camera for pictures of the level, 1.62 m above the floor. The third number of At is its direction.</summary>
public sealed class View : Piece
{
    public float Pitch;
    public float High = 1.62f;
}
