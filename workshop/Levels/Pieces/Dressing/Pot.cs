using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Pot : Piece
{
    public float Radius = .28f;
    public string Paint = "#C86F4A";
    public string Flower = "#E25C8C";

    public override void Draw(Solid s, Level level) =>
        Plants.Pot(s, Radius, TownPaint.Hex(Paint), 110, "#6C9C4B", (int)(s.Matrix.M41 * 9), .5f + Radius * .7f, Flower);
}
