using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A lemon tree or another fruit tree. Players can't stand inside of its crown.</summary>
public sealed class FruitTree : Piece
{
    /// <summary>The height of the crown's lower edge in metres. It must be above the heads of players.</summary>
    public float Crown = 2.1f;
    public TownPaint Leaf = new("#5E9444");
    public TownPaint Fruit = new("#F6C62C");

    public override void Draw(Solid s, Level level) => Plants.FruitTree(s, Crown, Leaf, Fruit, (int)(s.Matrix.M41 * 5 + s.Matrix.M43 * 3));

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(.16f, Crown, .16f), Substance.Wood, Stops.Shots, Round: true),
            new(Matrix4x4.Identity, new(1.4f, Crown, 1.4f), Substance.Wood, Stops.People, Round: true),
        ];
}
