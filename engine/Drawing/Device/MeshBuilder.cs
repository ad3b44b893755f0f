/*
 * Turns the triangles of a Solid into the arrays of a Mesh, and has helpers for packing colors,
 * bounds, copies and normals. Fill gives each triangle a sort key, so that triangles of one part
 * lie next to each other, then renumbers the vertices in order of first use, and finally converts
 * their data. Bounds and gloss of the parts come last, because they are read from the finished
 * positions and tints.
 */
using System.Runtime.InteropServices;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Drawing;

/// <summary>Converts solids to meshes.</summary>
internal static class MeshBuilder
{
    /// <summary>
    /// Without a predicate, all triangles are taken. A positive block splits the mesh into squares
    /// on the X and Z axes and changes what Bones holds.
    /// </summary>
    public static void Fill(Mesh mesh, Solid solid, Predicate<int>? take, bool byMaterial, float block)
    {
        // These spans point into the solid's own lists, so nothing, including the predicate, may
        // add to them meanwhile.
        var from = CollectionsMarshal.AsSpan(solid.Vertices);
        var indices = CollectionsMarshal.AsSpan(solid.Indices);
        var taken = new List<(long Key, int Triangle)>(indices.Length / 3);
        for (int t = 0; t < solid.TriangleMaterials.Count; t++)
            if (take == null || take(t))
                taken.Add((Key(solid, t, byMaterial, block), t));
        // A stable order, so that the result is always the same.
        var sorted = taken.Order().ToArray();

        // Maps a vertex of the solid to its number in the mesh, or -1 if not used yet. The list
        // source is the reverse map. Vertices without a taken triangle are left out.
        var number = new int[from.Length];
        Array.Fill(number, -1);
        var source = new List<int>(from.Length);
        var tiles = new List<float>(from.Length);
        var triangles = new int[sorted.Length * 3];
        var parts = new List<MeshPart>();
        for (int i = 0, first = 0; i < sorted.Length; i++)
        {
            var t = sorted[i].Triangle;
            // Solids and meshes use opposite winding orders.
            for (int k = 0; k < 3; k++)
            {
                // Corners 0, 1, 2 are read as 0, 2, 1.
                var vertex = indices[t * 3 + (k == 0 ? 0 : 3 - k)];
                if (number[vertex] < 0)
                {
                    number[vertex] = source.Count;
                    source.Add(vertex);
                    // A vertex shared by several materials gets the scale of the first triangle
                    // that reaches it in sorted order.
                    tiles.Add(1 / SurfaceTextures.Metres(byMaterial ? solid.TriangleMaterials[t] : Mat.Plain));
                }
                triangles[i * 3 + k] = number[vertex];
            }
            // A part ends where the next key differs or no triangle is left.
            if (i + 1 < sorted.Length && sorted[i + 1].Key == sorted[i].Key)
                continue;
            var surface = byMaterial ? solid.TriangleMaterials[t] : Mat.Plain;
            parts.Add(new(surface, first * 3, (i + 1 - first) * 3, default, from[indices[t * 3]].Position, false));
            first = i + 1;
        }

        var count = source.Count;
        var positions = new Vector3[count];
        var normals = new Vector3[count];
        var uvs = new Vector2[count];
        mesh.PatternUvs = new Vector2[count];
        mesh.Tints = new uint[count];
        mesh.Marks = new uint[count];
        mesh.Bones = new uint[count];
        for (int i = 0; i < count; i++)
        {
            ref readonly var v = ref from[source[i]];
            positions[i] = v.Position;
            normals[i] = v.Normal;
            uvs[i] = v.Uv * tiles[i];
            mesh.PatternUvs[i] = v.LightUv;
            // The square root gives dark tints more of the 256 steps: 0.04 is stored as 51 instead
            // of 10. Gloss stays linear in the top byte, where Shines looks for it.
            mesh.Tints[i] = Pack(new(MathF.Sqrt(v.Tint.X), MathF.Sqrt(v.Tint.Y), MathF.Sqrt(v.Tint.Z), v.Gloss));
            mesh.Marks[i] = Pack(v.Light);
            // Without blocks, the low two bytes are bone numbers and the third is the second
            // bone's weight: bones 3 and 5 with weight 1 give 0x00FF0503.
            mesh.Bones[i] =
                block > 0
                    ? LevelFaces.Pack(v.ToCorner)
                    : v.Bone0 | (uint)v.Bone1 << 8 | (uint)(Math.Clamp(v.Weight1, 0, 1) * 255 + 0.5f) << 16;
        }
        (mesh.Vertices, mesh.Normals, mesh.Uvs, mesh.Triangles) = (positions, normals, uvs, triangles);
        mesh.SourceVertices = [.. source];
        for (int i = 0; i < parts.Count; i++)
        {
            var corners = triangles.AsSpan(parts[i].FirstIndex, parts[i].IndexCount);
            parts[i] = parts[i] with { Bounds = BoundsOf(positions, corners), HasGloss = Shines(mesh.Tints, corners) };
        }
        mesh.Parts = [.. parts];
    }

    /// <summary>
    /// Material from bit 40, X square from bit 20, Z square below. Parts are thus sorted by
    /// material first. A triangle belongs wholly to the square of its first corner, even if it
    /// reaches into others.
    /// </summary>
    private static long Key(Solid solid, int triangle, bool byMaterial, float block)
    {
        var material = byMaterial ? (long)solid.TriangleMaterials[triangle] : 0;
        if (block <= 0)
            return material << 40;
        // Larger squares give these materials fewer parts, if the usual block is smaller.
        if (solid.TriangleMaterials[triangle] is Mat.Water or Mat.Far)
            block = 128;
        var at = solid.Vertices[solid.Indices[triangle * 3]].Position;
        // Adding 4096 keeps the numbers positive, because a negative one would set all higher
        // bits. With block 16, X = -20 lies in square -2, stored as 4094.
        return material << 40 | (long)(MathF.Floor(at.X / block) + 4096) << 20 | (long)(MathF.Floor(at.Z / block) + 4096);
    }

    private static bool Shines(uint[] tints, ReadOnlySpan<int> corners)
    {
        // Gloss was rounded to a byte, so values below about 0.002 count as none.
        foreach (var i in corners)
            if (tints[i] >> 24 > 0)
                return true;
        return false;
    }

    public static uint Pack(Vector4 color)
    {
        // Adding a half makes the cast round to the nearest step. X goes to the lowest byte: (1,
        // 0, 0.5, 0) gives 0x008000FF.
        var v = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24;
    }

    public static Box BoundsOf(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        Vector3 low = points[0],
            high = low;
        foreach (var p in points)
            (low, high) = (Vector3.Min(low, p), Vector3.Max(high, p));
        return Box.Between(low, high);
    }

    /// <summary>
    /// Needs at least one index, which Fill ensures because each part has a triangle.
    /// </summary>
    private static Box BoundsOf(Vector3[] points, ReadOnlySpan<int> indices)
    {
        Vector3 low = points[indices[0]],
            high = low;
        foreach (var i in indices)
            (low, high) = (Vector3.Min(low, points[i]), Vector3.Max(high, points[i]));
        return Box.Between(low, high);
    }

    /// <summary>The copy has its own vertices and normals. All other data is shared.</summary>
    public static Mesh Copy(Mesh of)
    {
        var copy = new Mesh { Name = of.Name };
        (copy.Vertices, copy.Normals, copy.Uvs, copy.Triangles) = ([.. of.Vertices], new Vector3[of.Vertices.Length], of.Uvs, of.Triangles);
        (copy.PatternUvs, copy.Tints, copy.Marks, copy.Bones) = (of.PatternUvs, of.Tints, of.Marks, of.Bones);
        // The new array is as long as the vertices: missing normals stay zero, and surplus ones
        // would throw.
        of.Normals.CopyTo(copy.Normals, 0);
        // The bounds in the parts are taken over and do not follow when the copy's vertices move.
        copy.Parts = of.Parts;
        return copy;
    }

    /// <summary>Computes the normals of a deformed surface without changing their sides.</summary>
    public static void SmoothNormals(Vector3[] vertices, int[] triangles, Vector3[] normals, Vector3[] before)
    {
        // The sums start at zero, so the array before must be a different one, or the fallback
        // below would be lost.
        Array.Clear(normals);
        for (int i = 0; i < triangles.Length; i += 3)
        {
            int a = triangles[i],
                b = triangles[i + 1],
                c = triangles[i + 2];
            // The length of the cross product grows with the triangle's area, so large triangles
            // weigh more in the sum.
            var n = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            normals[a] += n;
            normals[b] += n;
            normals[c] += n;
        }
        // A vertex without triangles, or whose triangles cancel out, has no usable direction. It
        // keeps its earlier normal, or points up if there is none.
        for (int i = 0; i < normals.Length; i++)
            normals[i] =
                normals[i].LengthSquared() > 1e-16f ? Vector3.Normalize(normals[i])
                : i < before.Length ? before[i]
                : Vector3.UnitY;
    }
}
