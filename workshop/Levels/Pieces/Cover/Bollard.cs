/*
 * Turns an iron post from one profile, given as pairs of radius and height, and blocks with a
 * round shape 0.4 m wide and 0.6 m high.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An iron bollard with a rope, for harbours.</summary>
public sealed class Bollard : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Metal, "#33434C", .3f);
        s.Lathe(10, true, new(.2f, 0), new(.15f, .08f), new(.13f, .4f), new(.21f, .46f), new(.2f, .58f), new(.05f, .62f));
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(.4f, .6f, .4f), Substance.SolidMetal, Round: true)];
}
