/*
 * Adds a team to Piece; Side is Guards unless set.
 */
namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Flag : Piece
{
    public Side Side;
}
