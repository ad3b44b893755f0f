namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A raised floor with supports, for galleries and bridges. Up is the height of its surface.</summary>
public sealed class Deck : Piece
{
    public Vector2 Size = new(2, 4);

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Wood, "#B08A5E");
        s.Box(0, -.06f, 0, Size.X, .12f, Size.Y, .02f);
        s.Paint(Mat.Wood, "#7A5434");
        for (float z = -Size.Y / 2 + .2f; z < Size.Y / 2; z += 1.25f)
            s.Box(0, -.2f, z, Size.X, .18f, .14f, .015f, "T");
    }

    public override IEnumerable<Shape> Shapes() => [new(Place.At(0, -.25f, 0), new(Size.X, .25f, Size.Y), Substance.Wood)];
}
