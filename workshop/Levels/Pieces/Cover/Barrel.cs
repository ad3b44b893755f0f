/*
 * Draws a barrel through Props.Barrel and blocks with one upright round metal shape, 0.6 m wide
 * and 0.9 m high.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Barrel : Piece
{
    public TownPaint Paint = new("#D0623E");

    public override void Draw(Solid s, Level level) => Props.Barrel(s, Paint, "#F3E6CF");

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(.6f, .9f, .6f), Substance.Metal, Round: true)];
}
