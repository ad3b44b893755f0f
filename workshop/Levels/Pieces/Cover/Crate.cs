/*
 * Draws a crate through Props.Crate, with a different frame colour for teal ones, and blocks with
 * a wooden box.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Crate : Piece
{
    public float Size = 1.25f;
    /// <summary>
    /// At 0 or below, the shape uses Size as its height and is a cube.
    /// </summary>
    public float High;
    public TownPaint Paint = new("#B98A56");

    public override void Draw(Solid s, Level level)
    {
        var frame = Paint == TownPaint.Teal ? "#2B6C6B" : "#8E6238";
        Props.Crate(s, Size, Paint, frame, High);
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Size, High > 0 ? High : Size, Size), Substance.Wood)];
}
