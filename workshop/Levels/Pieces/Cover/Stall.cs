using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A market table under a striped awning.</summary>
public sealed class Stall : Piece
{
    public float Length = 2.6f;
    public TownPaint Cloth = TownPaint.Coral;

    public override void Draw(Solid s, Level level)
    {
        float l = Length;
        s.Paint(Mat.Wood, "#A9774A");
        s.Box(0, .45f, 0, l, .82f, .9f, .02f, "B");
        s.Paint(Mat.Wood, "#8A5A38");
        s.Box(0, .89f, 0, l + .12f, .07f, 1.02f, .015f);
        foreach (float x in new[] { -l / 2, l / 2 })
        foreach (float z in new[] { -.46f, .46f })
            s.Rod(new(x, 0, z), new(x, z > 0 ? 2.55f : 2.2f, z), .035f, .035f, 6);
        string[] fruit = ["#D98A3A", "#C7503A", "#E3B44A", "#7C9C3E"];
        for (int i = 0; i < (int)(l / .29f); i++)
        for (int k = 0; k < 3; k++)
        {
            s.Paint(Mat.Plain, fruit[i / 2 % 4], .15f);
            s.Ball(new(-l / 2 + .2f + i * .28f, .99f, -.26f + k * .26f), new(.11f, .09f, .11f), 6, 4);
        }
        s.Push(Place.At(-l / 2 - .2f, 2.68f, .62f));
        Masonry.Awning(s, l + .4f, 1.3f, .5f, Cloth, "#F6EAD3", hasPosts: true);
        s.Pop();
    }

    /// <summary>
    /// The table and the awning above it. The awning stops players, so that they can't stand on the table with their head through it.
    /// </summary>
    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Length, .92f, 1), Substance.ThinWood),
            new(Place.At(0, 1.96f, -.03f), new(Length + .4f, .72f, 1.3f), Substance.ThinWood, Stops.People),
        ];
}
