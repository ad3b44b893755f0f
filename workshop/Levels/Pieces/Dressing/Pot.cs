/*
 * Draws a flower pot through Plants.Pot, with a plant height that grows with Radius and a seed
 * from its x position.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Pot : Piece
{
    public float Radius = .28f;
    public TownPaint Paint = new("#C86F4A");
    public TownPaint Flower = new("#E25C8C");

    public override void Draw(Solid s, Level level) =>
        Plants.Pot(s, Radius, Paint, 110, "#6C9C4B", (int)(s.Matrix.M41 * 9), .5f + Radius * .7f, Flower);
}
