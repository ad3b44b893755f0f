/*
 * Builds the wheelbarrow from simple solids around the piece's origin, with the wheel towards
 * positive z, and blocks with a single wooden box.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A wheelbarrow full of salt with a rake.</summary>
public sealed class Barrow : Piece
{
    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Wood, "#A9774A");
        s.Box(new Vector3(0, .5f, .05f), new(.62f, .34f, .85f), .015f, "", topX: 1.2f, topZ: 1.15f);
        s.Paint(Mat.Plaster, "#E4DCCB");
        s.Push(Place.At(0, .66f, .05f));
        s.Lathe(10, false, new(.36f, 0), new(.26f, .12f), new(.02f, .24f));
        s.Pop();
        s.Paint(Mat.Wood, "#7A5434");
        // The factor 0.6 brings the handles together at the wheel: 0.16 m from the middle there,
        // 0.27 m at the grips.
        foreach (float x in new[] { -.27f, .27f })
        {
            s.Rod(new(x * .6f, .26f, .72f), new(x, .52f, -1.0f), .028f, .028f, 6);
            s.Rod(new(x, .4f, -.3f), new(x, 0, -.38f), .025f, .025f, 6);
        }
        s.Paint(Mat.Metal, "#4A555B", .2f);
        // The turn lays the lathe's upright axis along x. The height equals the wheel's radius, so
        // it touches the ground.
        s.Push(Place.At(0, .22f, .78f, 0, 0, 90));
        s.Lathe(12, true, new(.22f, -.04f), new(.22f, .04f));
        s.Pop();
        s.Paint(Mat.Wood, "#C09A66");
        s.Rod(new(.72f, .03f, -1.1f), new(.5f, .04f, .9f), .02f, .02f, 6);
        s.Box(.49f, .05f, .95f, .7f, .07f, .05f);
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(.75f, .85f, 1.5f), Substance.Wood)];
}
