namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A rectangle of the plan. Later ones cover earlier ones.</summary>
public abstract class PlanPiece : Piece
{
    public Box2 Box;
}
