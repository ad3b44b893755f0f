/*
 * Builds the tram from boxes, from the chassis and wheels up to the roof. Sides then fills the gap
 * between the pale band and the roof with posts, panes and doors, and Front draws one end, which
 * Draw uses twice. All of them draw with the current paint and matrix of the Solid, so each part
 * sets its paint first and each Push has its Pop. Collisions don't follow this detail: Shapes
 * gives a single box.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An old tram with lights, 9 m long. It is too high to see over.</summary>
public sealed class Tram : Piece
{
    private const float Length = 9;
    private const float Width = 2.3f;
    private const float High = 3.2f;
    private const int Windows = 7;

    public TownPaint Paint = new("#B5382B");

    public override void Draw(Solid s, Level level)
    {
        var red = Paint;
        s.Paint(Mat.Plain, "#2B3036", .3f);
        s.Box(0, .32f, 0, Width - .4f, .5f, Length - 1.4f, 0, "BT");
        foreach (float z in new[] { -2.6f, -1.5f, 1.5f, 2.6f })
        foreach (int side in new[] { -1, 1 })
        {
            // The radius of .34 is also the height of the axle, so the wheels touch the ground at
            // 0.
            s.Push(Place.At(side * (Width / 2 - .28f), .34f, z, 0, 0, 90));
            s.Lathe(12, true, new(.34f, -.05f), new(.34f, .05f));
            s.Pop();
        }
        s.Paint(Mat.Plain, red, .45f);
        s.Box(0, .98f, 0, Width, .9f, Length, .08f, "T");
        s.Paint(Mat.Plain, "#F2E6CB", .35f);
        // The band reaches from 1.32 to 1.54 and the window posts start at 1.51, so no gap shows
        // between them.
        s.Box(0, 1.43f, 0, Width + .03f, .22f, Length + .03f, .02f);
        s.Box(0, 2.58f, 0, Width, .3f, Length, .05f, "B");
        s.Paint(Mat.Plain, "#6C3A2A", .2f);
        s.Box(0, 2.8f, 0, Width + .16f, .14f, Length + .2f, .06f);
        s.Box(0, 3f, 0, Width - .8f, .3f, Length - 1.6f, .06f, "B");
        Sides(s, red);
        foreach (int end in new[] { 0, 180 })
        {
            // Front draws around z = 0 and faces -z. The inner Push moves that to one end of the
            // tram, and the outer one turns it to the other end for 180.
            s.Push(Place.At(0, 0, 0, end) * Matrix4x4.Identity);
            s.Push(Place.At(0, 0, -Length / 2));
            Front(s);
            s.Pop();
            s.Pop();
        }
        s.Paint(Mat.Plain, "#2B3036", .4f);
        s.Rod(new(0, 3.15f, .4f), new(0, 4.5f, 3.2f), .03f, .025f, 6);
        // Lanterns are given in the coordinates of the level, so this needs the tram's own matrix,
        // after the last Pop. They hang half a metre outside the sides.
        level.Lanterns.Add(new Vector3(Width / 2 + .5f, 1.9f, 0).Point(s.Matrix));
        level.Lanterns.Add(new Vector3(-Width / 2 - .5f, 1.9f, 0).Point(s.Matrix));
    }

    /// <summary>Windows with a door at each end.</summary>
    private static void Sides(Solid s, string red)
    {
        // A bay is 8.5 / 7, or about 1.21 m.
        const float bay = (Length - .5f) / Windows;
        foreach (int side in new[] { -1, 1 })
        {
            float x = side * (Width / 2 - .06f);
            for (int i = 0; i <= Windows; i++)
            {
                float z = -Length / 2 + .25f + i * bay;
                s.Paint(Mat.Plain, "#F2E6CB", .35f);
                s.Box(side * (Width / 2 - .03f), 1.97f, z, .06f, .92f, .14f, 0, "TB");
                // Seven bays need eight posts, so the last pass draws only its post, at z = 4.25.
                if (i == Windows)
                    continue;
                s.Paint(Mat.Plain, i % 3 == 1 ? "#E0AC68" : "#D99A55");
                Glowing.Pane(s, new(side, 0, 0), new(x, 1.97f, z + bay / 2), bay, .94f);
                s.Paint(Mat.Plain, "#6B3A26");
                s.Box(side * (Width / 2 - .05f), 1.68f, z + bay / 2 + .12f, .02f, .36f, bay * .42f, 0, "B"); // the back of a seat
                // Only the first and last bays have a door.
                if (i is not (0 or Windows - 1))
                    continue;
                s.Paint(Mat.Plain, red, .3f);
                s.Tint *= .7f;
                s.Box(side * (Width / 2 + .01f), .98f, z + bay / 2, .03f, .8f, bay - .3f, .01f);
            }
        }
    }

    private static void Front(Solid s)
    {
        s.Paint(Mat.Plain, "#DDA35E");
        Glowing.Pane(s, -Vector3.UnitZ, new(0, 1.97f, .06f), Width - .2f, .94f);
        s.Paint(Mat.Plain, "#F2E6CB", .35f);
        foreach (float x in new[] { -1.07f, -.4f, .4f, 1.07f })
            s.Box(x, 1.97f, .03f, .12f, .92f, .06f, 0, "TB");
        s.Paint(Mat.Plain, "#F0D9A8");
        // Glow stays set on the Solid, so it has to go back to 0 before the bumper.
        s.Glow = 1;
        s.Ball(new(0, 1.08f, -.02f), new(.17f, .17f, .07f), 10, 5);
        s.Glow = 0;
        s.Paint(Mat.Plain, "#2B3036", .3f);
        s.Box(0, .5f, -.1f, 1.7f, .22f, .26f, .05f);
    }

    /// <summary>
    /// The box stands on its origin and ends just above the roof, which reaches 3.15 m. The pole
    /// and the bumpers stick out of it and have no collision.
    /// </summary>
    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(Width, High, Length), Substance.Metal)];
}
