namespace Korvanth.Workshop.Buildings;

/// <summary>Builds the decoration of the harvest festival: pumpkins, grapes and paper lanterns.</summary>
public static class Harvest
{
    private static readonly string[] _pumpkins = ["#D9722A", "#E08A2E", "#C95F24", "#E3A23C"];

    /// <summary>Colours of autumn leaves, from gold to dark red.</summary>
    public static readonly string[] Leaves = ["#E0A23A", "#D07A2C", "#B8502A", "#C9902F", "#9C3B26"];

    /// <summary>A ribbed pumpkin that stands on a point. A carved one has a light inside, and its face looks back along z.</summary>
    public static void Pumpkin(Solid s, Vector3 at, float radius, int seed, bool isCarved = false)
    {
        const int ribs = 7;
        const int rings = 4;
        s.Push(Place.At(at.X, at.Y + radius * 0.78f, at.Z, isCarved ? 0 : Noise.Rnd(seed, 3) * 360));
        for (int i = 0; i < ribs * 2; i++)
        {
            s.Paint(Mat.Plain, _pumpkins[seed % _pumpkins.Length], 0.22f);
            s.Tint *= i % 2 == 0 ? 1 : 0.86f;
            for (int k = 0; k < rings; k++)
            {
                Vector3 a = Skin(i, k),
                    b = Skin(i + 1, k),
                    c = Skin(i + 1, k + 1),
                    d = Skin(i, k + 1);
                s.Facet(a + b + c + d, [a, b, c, d], [a, b, c, d]);
            }
        }
        s.Paint(Mat.Plain, "#6B7A3A");
        s.Rod(new(0, radius * 0.62f, 0), new(radius * 0.12f, radius * 1.02f, radius * 0.06f), radius * 0.13f, radius * 0.07f, 5);
        if (isCarved)
            Face(s, radius);
        s.Pop();

        Vector3 Skin(int rib, int ring)
        {
            float up = (ring / (float)rings - 0.5f) * MathF.PI,
                around = rib * MathF.PI / ribs,
                wide = MathF.Cos(up) * (rib % 2 == 0 ? 0.93f : 1.03f);
            return new Vector3(MathF.Cos(around) * wide, MathF.Sin(up) * 0.78f, MathF.Sin(around) * wide) * radius;
        }
    }

    private static void Face(Solid s, float r)
    {
        s.Paint(Mat.Plain, "#FFC861");
        s.Glow = 1;
        var ahead = -Vector3.UnitZ;
        foreach (int side in new[] { -1, 1 })
            s.Poly(ahead, On(side * 0.5f, 0.12f), On(side * 0.2f, 0.12f), On(side * 0.34f, 0.42f));
        s.Poly(ahead, On(-0.5f, -0.14f), On(-0.2f, -0.3f), On(-0.14f, -0.12f));
        s.Poly(ahead, On(-0.16f, -0.3f), On(0.16f, -0.3f), On(0.1f, -0.12f), On(-0.1f, -0.12f));
        s.Poly(ahead, On(0.5f, -0.14f), On(0.2f, -0.3f), On(0.14f, -0.12f));
        s.Glow = 0;

        Vector3 On(float x, float y) => new Vector3(x, y, -MathF.Sqrt(MathF.Max(0.1f, 1 - x * x - y * y * 1.6f)) * 1.06f) * r;
    }

    /// <summary>A paper lantern that hangs from a point.</summary>
    public static void Lantern(Solid s, Vector3 at, float radius, string paper)
    {
        s.Paint(Mat.Plain, "#2B2A2C");
        s.Rod(at, at - new Vector3(0, 0.16f, 0), 0.012f, 0.012f, 4, false);
        s.Push(Place.At(at.X, at.Y - 0.16f - radius, at.Z));
        // Wooden rings hold the paper at both ends.
        s.Lathe(8, true, new(0.46f * radius, 0.88f * radius), new(0.4f * radius, 1.12f * radius));
        s.Lathe(8, true, new(0.4f * radius, -1.12f * radius), new(0.46f * radius, -0.88f * radius));
        s.Paint(Mat.Plain, paper);
        s.Glow = 0.9f;
        s.Ball(default, new(radius, radius * 1.05f, radius), 12, 6);
        s.Glow = 0;
        s.Pop();
    }

    /// <summary>The colours of paper lanterns, which are visible at dusk.</summary>
    public static string Paper(int number) => ((string[])["#FFC46B", "#FF9E4F", "#FFD98E"])[number % 3];

    public static void Grapes(Solid s, Vector3 at, int seed)
    {
        s.Paint(Mat.Plain, seed % 3 == 0 ? "#7A8B3C" : "#5A2A4E", 0.35f);
        s.Rod(at, at - new Vector3(0, 0.26f, 0), 0.09f, 0.02f, 5);
    }
}
