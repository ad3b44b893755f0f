/*
 * Draws the hut with its front towards negative z: walls, a framed opening, a glowing pane with
 * goods before it, the counter and the roof. Goods is called between the pane and the counter, and
 * takes its seed from the hut's position. Draw also adds a light point in front of the counter.
 * Shapes makes the whole hut one solid box, so nobody can enter it.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A wooden market hut with a steep roof, lit from inside. Its counter is at the front.</summary>
public sealed class Hut : Piece
{
    private const float Width = 2.8f;
    private const float Depth = 2;
    private const float Eaves = 2.25f;
    private const float Ridge = 3.25f;

    public TownPaint Paint = new("#8E3B2C");

    public override void Draw(Solid s, Level level)
    {
        var wood = Paint;
        const float w = Width / 2,
            d = Depth / 2;
        s.Paint(Mat.Wood, wood);
        s.Box(0, Eaves / 2, .02f, Width, Eaves, Depth - .04f, .02f, "BTN");
        // The lower board ends at .96 m and the upper one begins at 2.01 m; the opening lies
        // between them.
        s.Box(0, .48f, -d + .05f, Width, .96f, .1f, .01f, "B");
        s.Box(0, Eaves - .12f, -d + .05f, Width, .24f, .1f, .01f, "B");
        foreach (float x in new[] { -w + .08f, w - .08f })
            s.Box(x, 1.5f, -d + .05f, .16f, 1.1f, .1f, .01f, "TB");
        s.Paint(Mat.Plain, "#D8924A");
        // The pane stands half a metre behind the front and is a little higher than the opening,
        // so its edges stay hidden. The goods stand between the two.
        Glowing.Pane(s, -Vector3.UnitZ, new(0, 1.5f, -d + .5f), Width - .1f, 1.12f, .5f);
        Goods(s);
        s.Paint(Mat.Wood, "#B98A56");
        s.Box(0, .99f, -d - .1f, Width + .1f, .07f, .5f, .015f);

        s.Paint(Mat.Wood, wood);
        // The z in the normal makes each gable face outwards, at the front and at the back.
        foreach (float z in new[] { -d + .04f, d - .04f })
            s.Poly(new(0, 0, z), new(-w, Eaves, z), new(w, Eaves, z), new(0, Ridge - .1f, z));
        s.Paint(Mat.Wood, "#5B3A28");
        foreach (int side in new[] { -1, 1 })
        {
            // The shift of .83 and the angle of 34.5 degrees fit these Eaves, Ridge and Width, so
            // that the slabs nearly meet at the top. They do not follow if those constants change.
            s.Push(Place.At(side * .83f, (Eaves + Ridge) / 2 + .02f, -.08f, 0, 0, side * -34.5f));
            s.Box(0, 0, 0, 1.95f, .1f, Depth + .5f, .02f);
            s.Pop();
        }
        s.Push(Place.At(-w - .1f, Eaves + .05f, -d - .3f));
        Glowing.Garland(s, new(Width + .2f, 0, 0), .14f, .3f);
        s.Pop();
        level.Lanterns.Add(new Vector3(0, 1.9f, -d - .6f).Point(s.Matrix));
    }

    /// <summary>Jars, loaves and toys. They look dark in front of the light.</summary>
    private static void Goods(Solid s)
    {
        string[] paints = ["#8A3A2A", "#C98A3C", "#3F6B5A", "#D8C39A"];
        // M41 and M43 are the hut's x and z in the level, so huts in different places can show
        // different goods, and a hut keeps its own. At x = 2, z = 5 the seed is 29.
        int seed = (int)(s.Matrix.M41 * 7 + s.Matrix.M43 * 3);
        for (int i = 0; i < 9; i++)
        {
            s.Paint(Mat.Plain, paints[(int)(Noise.Rnd(i, seed) * 4)], .2f);
            float high = .1f + .22f * Noise.Rnd(i, seed, 2);
            s.Box(-1.15f + i * .285f, 1.02f + high / 2, -.72f, .2f, high, .2f, .03f, "B");
        }
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Width, 2.6f, Depth), Substance.Wood)];
}
