using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A delivery van: 4.4 m long, too high to see over.</summary>
public sealed class Truck : Piece
{
    public override void Draw(Solid s, Level level) => Van.Build(s);

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(1.95f, 2.05f, 4.5f), Substance.ThinMetal)];
}
