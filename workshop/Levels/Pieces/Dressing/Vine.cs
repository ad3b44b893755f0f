using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Flowers climbing over a wall.</summary>
public sealed class Vine : Piece
{
    public Vector2 Size = new(2.4f, 1.2f);

    public override void Draw(Solid s, Level level)
    {
        int n = (int)(Size.X * Size.Y * 110);
        Plants.Bush(s, new(0, 0, -.2f), new(Size.X / 2, Size.Y / 2, .42f), n, "#5F8F47", (int)(s.Matrix.M41 * 7), .2f, "#D9457A", .5f);
    }
}
