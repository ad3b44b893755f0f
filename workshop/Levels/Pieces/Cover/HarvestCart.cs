/*
 * Assembles the cart from the bed upwards: side boards, shafts, a prop, two wheels and four
 * barrels lying across it. Wheels and barrels are turned upright in a local frame that is pushed,
 * tipped by 90 degrees and popped again, so each Push needs its Pop before the next part is
 * placed.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A two-wheeled cart along z, loaded with barrels. It hides standing players.</summary>
public sealed class HarvestCart : Piece
{
    public TownPaint Paint = new("#7E2F2B");

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Wood, "#8A6238");
        s.Box(0, 0.82f, 0, 1.5f, 0.1f, 3, 0.02f);
        s.Paint(Mat.Wood, Paint);
        foreach (float x in new[] { -0.76f, 0.76f })
            s.Box(x, 1.08f, 0, 0.06f, 0.44f, 3, 0.015f);
        foreach (float z in new[] { -1.5f, 1.5f })
            s.Box(0, 1.08f, z, 1.46f, 0.44f, 0.06f, 0.015f);
        s.Paint(Mat.Wood, "#6B4A2E");
        foreach (float x in new[] { -0.5f, 0.5f })
            s.Rod(new(x, 0.78f, 1.4f), new(x * 0.8f, 0.12f, 3), 0.05f, 0.04f, 6);
        s.Box(0, 0.38f, -1.3f, 0.1f, 0.76f, 0.1f, 0, "B");
        foreach (float x in new[] { -0.9f, 0.9f })
            Wheel(s, x);
        for (int i = 0; i < 4; i++)
        {
            // The barrels are 0.72 m thick and 0.74 m apart, which leaves 2 cm between them.
            s.Push(Place.At(0, 1.28f, -1.1f + i * 0.74f, 0, 0, 90));
            s.Paint(Mat.Wood, i % 2 == 0 ? "#A9774A" : "#96663E");
            s.Lathe(12, true, new(0.27f, -0.66f), new(0.36f, -0.2f), new(0.36f, 0.2f), new(0.27f, 0.66f));
            s.Paint(Mat.Metal, "#4A4744", 0.3f);
            // The hoops' radius must exceed the wood's, which is about 0.337 at 0.32 from the
            // middle, or they would vanish inside the barrel.
            foreach (float y in new[] { -0.4f, 0.32f })
                s.Lathe(12, false, new(0.345f, y), new(0.345f, y + 0.08f));
            s.Pop();
        }
    }

    private static void Wheel(Solid s, float x)
    {
        const float radius = 0.72f;
        // Raised by its own radius, the wheel stands on the ground.
        s.Push(Place.At(x, radius, 0, 0, 0, 90));
        s.Paint(Mat.Wood, "#6B4A2E");
        s.Lathe(16, false, new(radius - 0.1f, -0.05f), new(radius, -0.05f), new(radius, 0.05f), new(radius - 0.1f, 0.05f));
        s.Lathe(16, false, new(radius - 0.1f, 0.05f), new(radius - 0.1f, -0.05f));
        s.Lathe(8, true, new(0.13f, -0.11f), new(0.13f, 0.11f));
        for (int i = 0; i < 6; i++)
        {
            float a = i * MathF.Tau / 6;
            // Each spoke starts inside the hub and ends inside the rim, which hides its open ends.
            s.Rod(
                new(MathF.Cos(a) * 0.1f, 0, MathF.Sin(a) * 0.1f),
                new(MathF.Cos(a) * 0.65f, 0, MathF.Sin(a) * 0.65f),
                0.035f,
                0.03f,
                4,
                false
            );
        }
        s.Pop();
    }

    /// <summary>
    /// The height of 1.65 just covers the barrels, whose tops are at 1.28 + 0.36 = 1.64. The shafts
    /// reach out of the box.
    /// </summary>
    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(1.9f, 1.65f, 3.1f), Substance.Wood)];
}
