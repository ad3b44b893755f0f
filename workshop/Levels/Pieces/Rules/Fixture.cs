namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An object from one of the game's templates that only this level has.</summary>
public sealed class Fixture : Piece
{
    public string Template = "";
}
