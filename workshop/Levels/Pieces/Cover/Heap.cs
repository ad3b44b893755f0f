namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A heap of salt, sand or snow.</summary>
public sealed class Heap : Piece
{
    public float Radius = 2;
    public float High = 1.7f;
    public string Paint = "#DDD3C2";

    public override void Draw(Solid s, Level level)
    {
        // the lower edge is wet and darker
        s.Paint(Mat.Plaster, Paint);
        s.Tint *= .6f;
        s.Lathe(18, false, new(Radius, 0), new(Radius * .93f, High * .1f));
        s.Paint(Mat.Plaster, Paint);
        s.Lathe(
            18,
            false,
            new(Radius * .93f, High * .1f),
            new(Radius * .82f, High * .28f),
            new(Radius * .55f, High * .66f),
            new(Radius * .28f, High * .93f),
            new(.02f, High)
        );
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Radius * 1.7f, High * .45f, Radius * 1.7f), Substance.Ground, Round: true),
            new(Place.At(0, High * .45f, 0), new(Radius * .95f, High * .45f, Radius * .95f), Substance.Ground, Round: true),
        ];
}
