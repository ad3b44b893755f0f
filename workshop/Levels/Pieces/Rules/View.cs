namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A place to take a picture from: eye on the floor plus 1.62 m, At's third number is the direction.</summary>
public sealed class View : Piece
{
    public float Pitch;
    public float High = 1.62f;
}
