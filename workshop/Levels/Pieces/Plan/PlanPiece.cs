namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A rectangle of the plan. Later rectangles replace earlier ones where they overlap.</summary>
public abstract class PlanPiece : Piece
{
    public Box2 Box;
}
