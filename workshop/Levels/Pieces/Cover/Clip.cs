namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An invisible wall that stops only players.</summary>
public sealed class Clip : Piece
{
    public Vector3 Size = Vector3.One;

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, Size, Substance.Concrete, Stops.People)];
}
