/*
 * Builds the mill from round profiles, stone foot, plaster wall and roof, and hangs a hub with
 * four equal sails in front of it. The sails are drawn inside nested Push and Pop pairs, so they
 * share the hub's place and tilt. Shapes covers only the body with a round solid; the sails have
 * none.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A windmill with four sails: 12 m high.</summary>
public sealed class Windmill : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plaster, TownPaint.White);
        s.Lathe(18, false, new(2.53f, .97f), new(2.4f, 3), new(2.22f, 5.2f), new(2.09f, 7.0f), new(2.07f, 7.4f));
        s.Paint(Mat.Stone, "#D6BC92");
        s.Lathe(18, false, new(2.7f, 0), new(2.66f, .9f), new(2.56f, .95f));
        s.Paint(Mat.Roof, "#B5653A");
        s.Lathe(18, false, new(2.0f, 7.3f), new(2.4f, 7.5f), new(2.2f, 8.1f), new(.05f, 9.9f));
        // The hub lies 2.5 m out, just beyond the roof's edge at 2.4 m. With the roll of 20
        // degrees, the lowest 5 m spar ends at 7.4 - 5 * cos 20°, about 2.7 m above the ground.
        s.Push(Place.At(0, 7.4f, -2.5f, 0, 0, 20));
        s.Paint(Mat.Wood, "#7A5434");
        s.Ball(default, new(.3f), 8, 6);
        for (int i = 0; i < 4; i++)
        {
            s.Push(Place.At(0, 0, 0, 0, 0, i * 90));
            s.Paint(Mat.Wood, "#7A5434");
            s.Box(0, 2.5f, 0, .13f, 5, .1f);
            for (int k = 0; k < 7; k++)
                s.Box(.5f, 1.2f + k * .58f, 0, 1.0f, .05f, .05f);
            s.Paint(Mat.Cloth, "#F1E4CC");
            s.Box(.55f, 3.0f, .04f, .95f, 3.7f, .015f);
            s.Pop();
        }
        s.Pop();
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(5, 8, 5), Substance.Brick, Round: true)];
}
