/*
 * Draws the scenery outside the playable field: a ring of towers and, where the plan has a sea,
 * headlands and ships. Draw switches charts off, calls Tower for the spots on land and Bay for
 * each sea, then restores the setting. Tower builds around the origin of the frame that Draw has
 * pushed, while Bay pushes its own frames and uses Sail for the ships. A Push needs its Pop, or
 * later shapes would land in the wrong frame.
 */
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// The distant town around the level: towers and domes above the roofs, and headlands and sails by the sea. Players never come near, so it
/// has few triangles.
/// </summary>
internal sealed class Beyond(Solid s, Plan plan)
{
    /// <summary>
    /// This counts the directions tried, not the towers drawn: a spot at sea is skipped and not
    /// replaced.
    /// </summary>
    private const int Towers = 13;

    public void Draw()
    {
        // They are lit per vertex, so they take no space in the light map.
        var hasCharts = s.UseCharts;
        s.UseCharts = false;
        var field = plan.Field;
        for (int i = 0; i < Towers; i++)
        {
            float turn = (i + .7f * Noise.Rnd(i, 3)) * MathF.Tau / Towers,
                away = 26 + 60 * Noise.Rnd(i, 5);
            var (sin, cos) = MathF.SinCos(turn);
            // Distance from the centre to the field's border in this direction, so that away
            // counts from the border. In a field 100 wide and 60 deep, due east gives min(50 / 1,
            // 30 / .01) = 50. The .01 prevents a division by zero.
            float edge = MathF.Min(field.Width / 2 / MathF.Max(MathF.Abs(sin), .01f), field.Depth / 2 / MathF.Max(MathF.Abs(cos), .01f));
            float x = field.Centre.X + sin * (edge + away),
                z = field.Centre.Y + cos * (edge + away);
            if (IsAtSea(z))
                continue;
            s.Push(Place.At(x, 0, z, 90 * Noise.Rnd(i, 7)));
            // Farther towers are higher, to still show behind nearer ones: without the noise, 30 m
            // away gives 16.9 and 80 m gives 23.4.
            Tower(i, 13 + away * .13f + 5 * Noise.Rnd(i, 9));
            s.Pop();
        }
        foreach (var sea in plan.Spaces.OfType<Sea>())
            Bay(sea);
        s.UseCharts = hasCharts;
    }

    private bool IsAtSea(float z) => plan.Spaces.OfType<Sea>().Any(sea => z > sea.Box.Z0 - 12);

    private void Tower(int lot, float high)
    {
        string[] walls = [TownPaint.White, TownPaint.Sand, TownPaint.Rose, "#EFE0C4"];
        // There are as many colours as shapes below, so both follow lot % 4 together. A fifth
        // colour would make the pairs vary.
        s.Paint(Mat.Far, walls[lot % walls.Length]);
        switch (lot % 4)
        {
            case 0: // a bell tower
                s.Box(0, high / 2, 0, 4.2f, high, 4.2f, 0, "B");
                s.Box(0, high + 1.5f, 0, 3.4f, 3, 3.4f, 0, "B");
                s.Paint(Mat.Far, "#4E4A52");
                // The dark boxes are 3.5 long and the belfry is 3.4, so they stand out by .05 at
                // both ends and show as openings.
                s.Box(0, high + 1.5f, 0, 1.3f, 2, 3.5f, 0, "BTRL");
                s.Box(0, high + 1.5f, 0, 3.5f, 2, 1.3f, 0, "BTFN");
                s.Paint(Mat.Far, "#B5653A");
                s.Lathe(4, false, new(2.9f, high + 3), new(.05f, high + 6.4f));
                break;
            case 1: // a dome over broad walls
                // The parts stack by shares of the height. With high = 20 the walls end at 14.4,
                // the drum at 17.2 and the tip at 23.4.
                s.Box(0, high * .36f, 0, 13, high * .72f, 10, 0, "B");
                s.Lathe(10, false, new(4.1f, high * .72f), new(4.1f, high * .86f));
                s.Paint(Mat.Far, "#3F8F86");
                s.Lathe(
                    10,
                    false,
                    new(4.4f, high * .86f),
                    new(3.9f, high * .86f + 1.9f),
                    new(2.4f, high * .86f + 3.6f),
                    new(.3f, high * .86f + 4.5f),
                    new(.05f, high * .86f + 6.2f)
                );
                break;
            case 2: // the old town's round tower
                s.Lathe(9, true, new(3.6f, 0), new(3.0f, high * .9f), new(3.7f, high * .93f), new(3.7f, high));
                for (int i = 0; i < 5; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                    s.Box(sin * 3.1f, high + .45f, cos * 3.1f, 1.1f, .9f, 1.1f, 0, "B");
                }
                break;
            default: // tall houses, and cypresses before them
                s.Box(0, high * .37f, 0, 9, high * .74f, 8, 0, "B");
                s.Paint(Mat.Far, "#C8744C");
                Masonry.HippedRoof(s, 9.8f, 8.8f, high * .74f, 2.2f);
                s.Paint(Mat.Far, "#4A6B45");
                foreach (float x in new[] { -8f, -10.5f, 7.5f })
                    s.Lathe(5, false, new(.5f, 0), new(1.25f, high * .3f), new(.9f, high * .62f), new(.05f, high * (.9f + x * .008f)));
                break;
        }
    }

    /// <summary>Two headlands that close the bay, and three sails at the horizon.</summary>
    private void Bay(Sea sea)
    {
        var (field, shore) = (plan.Field, sea.Box.Z0);
        foreach (
            var (x, z, wide, high) in new[]
            {
                (-78f, -14f, 66f, 17f),
                (-190f, 30f, 100f, 34f),
                (80f, -10f, 62f, 13f),
                (210f, 40f, 110f, 40f),
            }
        )
        {
            s.Paint(Mat.Far, "#A59A6B");
            // A negative x counts from the west side and a positive one from the east side. Each
            // offset exceeds the headland's radius, so none reaches over the field: 78 - 66 leaves
            // 12 m.
            s.Push(Place.At(x < 0 ? field.X0 + x : field.X1 + x, sea.Floor, shore + z));
            s.Lathe(
                11,
                false,
                new(wide, -1),
                new(wide * .93f, high * .28f),
                new(wide * .6f, high * .72f),
                new(wide * .24f, high),
                new(.1f, high * 1.04f)
            );
            s.Pop();
        }
        foreach (var (x, z, size, turn) in new[] { (-55f, 150f, 1f, 25f), (70f, 215f, 1.2f, -40f), (8f, 330f, 1.3f, 60f) })
        {
            // The scale comes first, so it enlarges the ship but not its distance from the shore.
            s.Push(Matrix4x4.CreateScale(size) * Place.At(field.Centre.X + x, sea.Floor, shore + z, turn));
            s.Paint(Mat.Far, "#7A4A38");
            s.Box(new Vector3(0, .6f, 0), new(8, 1.5f, 2.2f), 0, "B", topX: 1.2f, topZ: 1.3f);
            s.Paint(Mat.Far, "#F6EAD3");
            Sail(new(-3.2f, 2, .2f), new(.6f, 2, .8f), new(.8f, 11, 0));
            Sail(new(1.1f, 2.2f, .6f), new(4.6f, 2, .2f), new(1, 9.4f, 0));
            s.Pop();
        }
    }

    private void Sail(Vector3 a, Vector3 b, Vector3 top)
    {
        // The triangle is added twice with opposite normals, so that it shows from both sides.
        s.Poly(Vector3.UnitZ, a, b, top);
        s.Poly(-Vector3.UnitZ, a, b, top);
    }
}
