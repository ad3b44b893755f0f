namespace Korvanth.Workshop.Levels;

/// <summary>Puts snow on everything under the open sky: streets, ledges, crates and railings.</summary>
public static class Snowfall
{
    public const string Paint = "#DDE6F2";

    /// <summary>The normal of a surface must point up at least this much to hold snow.</summary>
    private const float Steepest = .55f;
    private const float Shelter = 30;

    /// <summary>Smoother surfaces hold no snow, such as ice, glass and steel.</summary>
    private const float Smooth = .6f;

    public static void Settle(Solid s)
    {
        var rays = new Rays(s.Vertices, s.Indices, t => s.TriangleMaterials[t] is not (Mat.Sign or Mat.Leaf));
        var white = Color.Parse(Paint).Linear;
        var covered = new bool[s.TriangleMaterials.Count];
        Workers.For(
            0,
            covered.Length,
            t => covered[t] = Holds(s, t) && !rays.Blocked(Middle(s, t) + Vector3.UnitY * .02f, Vector3.UnitY, Shelter)
        );
        // A face gets snow as a whole, even if half of it is below something.
        var faces = new HashSet<int>();
        for (int t = 0; t < covered.Length; t++)
            if (covered[t])
                faces.Add(First(s, t));
        for (int t = 0; t < covered.Length; t++)
        {
            if (!Holds(s, t) || !faces.Contains(First(s, t)))
                continue;
            if (s.TriangleMaterials[t] != Mat.Paving)
                s.TriangleMaterials[t] = Mat.Plaster;
            for (int k = 0; k < 3; k++)
            {
                var v = s.Vertices[s.Indices[t * 3 + k]];
                v.Tint = Vector3.Lerp(v.Tint, white, Maths.Smooth(Steepest - .1f, Steepest + .1f, v.Normal.Y));
                s.Vertices[s.Indices[t * 3 + k]] = v;
            }
        }
    }

    private static bool Holds(Solid s, int t)
    {
        var v = s.Vertices[s.Indices[t * 3]];
        var isGlowing = v.Chart < 0 && v.Light.Z > 0;
        return v.Normal.Y > Steepest && v.Gloss < Smooth && !isGlowing && s.TriangleMaterials[t] is not (Mat.Sign or Mat.Leaf);
    }

    private static int First(Solid s, int t) => Math.Min(s.Indices[t * 3], Math.Min(s.Indices[t * 3 + 1], s.Indices[t * 3 + 2]));

    private static Vector3 Middle(Solid s, int t) =>
        (s.Vertices[s.Indices[t * 3]].Position + s.Vertices[s.Indices[t * 3 + 1]].Position + s.Vertices[s.Indices[t * 3 + 2]].Position) / 3;
}
