/*
 * Measures closed outlines and cuts them into triangles of point indices. Triangulate removes one
 * corner at a time until three are left, and expects at least three points with a positive Area.
 */
namespace Korvanth.Engine.Geometry;

/// <summary>Closed outlines in a plane.</summary>
public static class Outline
{
    /// <summary>Twice the area. Negative for a clockwise outline.</summary>
    public static float Area(Vector2[] p)
    {
        float a = 0;
        for (int i = 0; i < p.Length; i++)
        {
            var q = p[(i + 1) % p.Length];
            a += p[i].X * q.Y - q.X * p[i].Y;
        }
        return a;
    }

    /// <summary>
    /// A square of points 0 to 3 gives 3, 0, 1 and then 1, 2, 3.
    /// </summary>
    public static List<int> Triangulate(Vector2[] p)
    {
        var left = Enumerable.Range(0, p.Length).ToList();
        var r = new List<int>();
        static float C(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        int guard = 4000;
        while (left.Count > 3 && guard-- > 0)
        {
            bool cut = false;
            for (int i = 0; i < left.Count; i++)
            {
                int a = left[(i + left.Count - 1) % left.Count],
                    b = left[i],
                    c = left[(i + 1) % left.Count];
                // Only corners that turn left can be cut off. Straight and inward ones have to
                // wait.
                if (C(p[a], p[b], p[c]) <= 1e-10f)
                    continue;
                // A triangle that contains or touches another remaining point would cover space
                // outside the outline.
                if (
                    left.Any(q =>
                        q != a && q != b && q != c && C(p[a], p[b], p[q]) >= 0 && C(p[b], p[c], p[q]) >= 0 && C(p[c], p[a], p[q]) >= 0
                    )
                )
                    continue;
                r.AddRange([a, b, c]);
                left.RemoveAt(i);
                cut = true;
                break;
            }
            if (!cut)
            {
                // Without a proper corner, the first one is cut anyway, so that every pass
                // shortens the list.
                r.AddRange([left[^1], left[0], left[1]]);
                left.RemoveAt(0);
            }
        }
        r.AddRange([left[0], left[1], left[2]]);
        return r;
    }
}
