/*
 * Draws the barge around its own middle, with the bow at z = 4 and the stern at z = -4. Draw
 * mirrors the half outline in _rim and walks around it to make the hull, the rail and the deck;
 * House then adds the cabin, and a mast carries two garlands. Shapes replaces all this with two
 * boxes, one for the hull and one for the cabin. The cabin's position, z = -1.8, is written out in
 * Draw, House and Shapes, so the three must change together.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A barge that is frozen into a canal. Its hull is chest-high, and its cabin hides standing players.</summary>
public sealed class Barge : Piece
{
    private const float Length = 8;
    private const float Width = 2.5f;
    private const float Hull = 1.25f;
    private const float Cabin = 2.4f;
    private const float CabinLength = 3;

    /// <summary>Half of the hull's outline seen from above, from the bow to the stern.</summary>
    private static readonly Vector2[] _rim =
    [
        new(0, 4),
        new(.75f, 3.5f),
        new(1.15f, 2.6f),
        new(1.25f, 1.4f),
        new(1.25f, -3.5f),
        new(.95f, -4),
    ];

    public TownPaint Paint = TownPaint.Teal;

    public override void Draw(Solid s, Level level)
    {
        // The bow lies on the axis and is skipped in the mirrored half, so it is not doubled: 6 +
        // 5 = 11 points. Reversing that half keeps the points in order around the hull.
        var rim = _rim.Concat(_rim.Skip(1).Reverse().Select(p => new Vector2(-p.X, p.Y))).ToArray();
        // The remainder leads from the last point back to the first and closes the outline; size
        // narrows it towards the waterline.
        Vector3 At(int i, float y, float size = 1) => new(rim[i % rim.Length].X * size, y, rim[i % rim.Length].Y * size);
        for (int i = 0; i < rim.Length; i++)
        {
            var middle = (At(i, 0) + At(i + 1, 0)) / 2;
            // This is the edge turned by 90 degrees, and the sign then makes it point away from
            // the middle of the barge. The edge at x = 1.25 first gives (-4.9, 0, 0) and is
            // flipped to (4.9, 0, 0).
            var outward = new Vector3(At(i + 1, 0).Z - At(i, 0).Z, 0, At(i, 0).X - At(i + 1, 0).X);
            outward *= MathF.Sign(Vector3.Dot(outward, middle));
            s.Paint(Mat.Wood, Paint, .2f);
            s.Poly(outward, At(i, .35f, .98f), At(i + 1, .35f, .98f), At(i + 1, Hull - .1f), At(i, Hull - .1f));
            s.Paint(Mat.Wood, "#3A2E2A");
            s.Poly(outward, At(i, -.05f, .95f), At(i + 1, -.05f, .95f), At(i + 1, .35f, .98f), At(i, .35f, .98f));
            s.Paint(Mat.Wood, "#D9C39A");
            s.Rod(At(i, Hull - .06f), At(i + 1, Hull - .06f), .07f, .07f, 6);
        }
        s.Paint(Mat.Wood, "#A9774A");
        s.Poly(Vector3.UnitY, [.. Enumerable.Range(0, rim.Length).Select(i => At(i, Hull - .12f))]);
        House(s);
        s.Paint(Mat.Wood, "#8A5A38");
        s.Box(0, Hull + .08f, 1.5f, 1.3f, .4f, 1.7f, .04f, "B");
        s.Paint(Mat.Wood, "#7A5434");
        s.Rod(new(0, Hull - .1f, 2.75f), new(0, 6.4f, 2.75f), .08f, .05f, 8);
        foreach (float z in new[] { 3.9f, -1.8f })
        {
            // The garland starts at the foot, on the bow or on the cabin roof, and its end is
            // given relative to that. For the bow this is (0, 4.95, -1.15).
            var foot = new Vector3(0, z > 0 ? Hull : Cabin + .1f, z);
            s.Push(Place.At(foot.X, foot.Y, foot.Z));
            Glowing.Garland(s, new Vector3(0, 6.2f, 2.75f) - foot, .15f, .42f);
            s.Pop();
        }
    }

    private static void House(Solid s)
    {
        const float w = Width - .5f,
            z = -1.8f;
        s.Paint(Mat.Wood, "#F0E3C8");
        // The walls end at 2.5 m, inside the roof slab, so no gap shows below it.
        s.Box(0, (Hull + Cabin) / 2, z, w, Cabin - Hull + .2f, CabinLength, .03f, "B");
        s.Paint(Mat.Plain, "#DDA05A");
        foreach (int side in new[] { -1, 1 })
        foreach (float at in new[] { -.9f, 0, .9f })
            Glowing.Pane(s, new(side, 0, 0), new(side * (w / 2 + .012f), 1.85f, z + at), .5f, .42f);
        s.Paint(Mat.Wood, "#7A3A2C");
        s.Box(0, Cabin + .08f, z, w + .3f, .12f, CabinLength + .3f, .04f);
        s.Paint(Mat.Plain, "#2B3036", .3f);
        s.Rod(new(.6f, Cabin, z - .9f), new(.6f, Cabin + .9f, z - .9f), .09f, .09f, 8);
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Width, Hull, Length), Substance.Wood),
            new(Place.At(0, 0, -1.8f), new(Width - .3f, Cabin, CabinLength), Substance.Wood),
        ];
}
