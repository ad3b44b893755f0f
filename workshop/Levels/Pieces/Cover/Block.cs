/*
 * Draws one box and blocks with the same Size, so what is seen and what stops players agree.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A box of any material.</summary>
public sealed class Block : Piece
{
    public Vector3 Size = Vector3.One;
    public TownPaint Paint = TownPaint.Sand;
    public Mat Material = Mat.Plaster;
    public Substance Substance = Substance.Concrete;
    public float Bevel = .03f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Material, Paint);
        // Box takes the centre, so half the height puts the underside on the floor.
        s.Box(0, Size.Y / 2, 0, Size.X, Size.Y, Size.Z, Bevel, "B");
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, Size, Substance)];
}
