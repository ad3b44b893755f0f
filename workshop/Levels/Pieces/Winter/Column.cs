/*
 * Draws a round column from profiles of radius and height, then sets five posters around it.
 * Shapes gives one round solid, whose 1.3 m are twice Radius and must be changed with it.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An advertising column.</summary>
public sealed class Column : Piece
{
    private const float Radius = .65f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plaster, "#C9D3CF");
        s.Lathe(20, false, new(Radius, .3f), new(Radius, 2.7f));
        s.Paint(Mat.Plain, "#2F5B55", .2f);
        s.Lathe(20, false, new(Radius + .05f, 0), new(Radius + .05f, .26f), new(Radius, .32f));
        s.Lathe(20, false, new(Radius + .02f, 2.7f), new(Radius + .16f, 2.8f), new(Radius + .16f, 2.9f), new(.3f, 3.3f), new(.02f, 3.4f));
        // The posters are 72 degrees apart and 12 mm off the surface. Two pictures cannot
        // alternate around five places, so the last and the first match, but they hang at
        // different heights, 1.72 and 1.6.
        for (int i = 0; i < 5; i++)
        {
            s.Push(Place.At(0, 0, 0, i * 72 + 20) * Matrix4x4.Identity);
            Signs.Paint(s, i % 2 == 0 ? Signs.Poster1 : Signs.Poster2, 0, 1.6f + i % 3 * .12f, .6f, .85f, -Radius - .012f);
            s.Pop();
        }
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(1.3f, 3.4f, 1.3f), Substance.Concrete, Round: true)];
}
