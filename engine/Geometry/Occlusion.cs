/*
 * Darkens the vertices of a solid by how much of their surroundings is blocked by its own
 * triangles. Shade groups equal corners, casts rays from one vertex of each group in parallel, and
 * then writes the shared result to all vertices of the group through Light.X. The solid's lists
 * must not change size meanwhile.
 */
using System.Runtime.InteropServices;

namespace Korvanth.Engine.Geometry;

/// <summary>Computes the ambient occlusion of a solid.</summary>
public static class Occlusion
{
    /// <param name="reach">The greatest distance of an occluding surface in metres.</param>
    /// <param name="dropHidden">Removes triangles that cannot be seen from outside.</param>
    public static void Shade(Solid s, float reach, int rays = 48, float depth = .85f, bool dropHidden = false)
    {
        var vs = CollectionsMarshal.AsSpan(s.Vertices);
        var (number, first) = Corners(vs);
        var tree = new Rays(s.Vertices, s.Indices);
        var open = new float[first.Count];
        // Each block writes only its own 256 elements of the array, so no lock is needed. The
        // count is rounded up: 300 corners make 2 blocks.
        Workers.For(
            0,
            (first.Count + 255) / 256,
            block =>
            {
                for (int i = block * 256; i < Math.Min(first.Count, block * 256 + 256); i++)
                    open[i] = Open(tree, s.Vertices[first[i]], reach, rays);
            }
        );
        for (int i = 0; i < vs.Length; i++)
            vs[i].Light.X = MathF.Sqrt(Maths.Lerp(1, open[number[i]], depth));
        // The limit applies to the sum of three corners. With 48 rays, two that hit nothing add
        // 2/48 = .042, which keeps the triangle.
        if (dropHidden)
            s.Drop(t => Enumerable.Range(t * 3, 3).Sum(i => open[number[s.Indices[i]]]) < .04f);
    }

    /// <summary>
    /// Vertices with the same position and direction are computed once. Returns an index for each vertex, and one vertex for each index.
    /// </summary>
    private static (int[] number, List<int> first) Corners(ReadOnlySpan<Vertex> vs)
    {
        var number = new int[vs.Length];
        var first = new List<int>();
        var seen = new Dictionary<(int, int, int, int), int>(vs.Length);
        for (int i = 0; i < vs.Length; i++)
        {
            var p = vs[i].Position * 20000;
            var n = vs[i].Normal * 6;
            // A unit normal gives numbers from 3 to 15 here, so each fits into its 5 bits of the
            // last integer.
            var key = ((int)p.X, (int)p.Y, (int)p.Z, ((int)(n.X + 9) * 32 + (int)(n.Y + 9)) * 32 + (int)(n.Z + 9));
            if (!seen.TryGetValue(key, out number[i]))
            {
                seen[key] = number[i] = first.Count;
                first.Add(i);
            }
        }
        return (number, first);
    }

    private static float Open(Rays tree, in Vertex v, float reach, int rays)
    {
        // Another axis is used for steep normals, because the cross product of parallel vectors is
        // zero.
        var t = Vector3.Cross(MathF.Abs(v.Normal.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, v.Normal).Unit();
        var b = Vector3.Cross(v.Normal, t);
        float open = 0;
        for (int k = 0; k < rays; k++)
        {
            float u = (k + .5f) / rays,
                q = MathF.Sqrt(u);
            var (sin, cos) = MathF.SinCos(k * 2.39996f);
            // Even steps of u cover the disc evenly, and raising them to the hemisphere favours
            // directions near the normal.
            var d = t * (cos * q) + b * (sin * q) + v.Normal * MathF.Sqrt(1 - u);
            // The start is lifted off the surface so that the ray does not hit it. A hit at half
            // the reach still counts as .4 open.
            open += tree.Hit(v.Position + v.Normal * reach * .02f, d, reach, out float l, out _, out _, out _) < 0 ? 1 : l / reach * .8f;
        }
        return open / rays;
    }
}
