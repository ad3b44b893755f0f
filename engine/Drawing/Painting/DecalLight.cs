/*
 * Stores light for each vertex in the marks of a mesh, read from the probes of the world.
 */
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Drawing;

/// <summary>Lights a new mesh on baked surfaces: each vertex gets the light in front of it.</summary>
internal static class DecalLight
{
    public static void Find(Mesh mesh, DrawnWorld world)
    {
        Span<Vector3> sides = stackalloc Vector3[6];
        var count = mesh.Vertices.Length;
        if (mesh.Marks.Length != count)
            mesh.Marks = new uint[count];
        for (int i = 0; i < count; i++)
        {
            var n = i < mesh.Normals.Length ? mesh.Normals[i].Unit() : Vector3.UnitY;
            var sun = world.Field?.Read(mesh.Vertices[i] + n * 0.3f, sides) ?? -1;
            // Without a reading, all sides get an even light of 0.5 and full sun.
            if (sun < 0)
            {
                (sides[0], sun) = (new(0.5f), 1);
                sides.Fill(sides[0]);
            }
            var q = n * n;
            // The squares of a unit normal add up to 1, so they weigh the three sides it faces.
            var light = q.X * sides[n.X > 0 ? 0 : 1] + q.Y * sides[n.Y > 0 ? 2 : 3] + q.Z * sides[n.Z > 0 ? 4 : 5];
            // Halving fits light up to 2 into a byte, and the root keeps more steps for dark
            // values.
            mesh.Marks[i] = MeshBuilder.Pack(new(MathF.Sqrt(light.X / 2), MathF.Sqrt(light.Y / 2), MathF.Sqrt(light.Z / 2), sun));
        }
        mesh.MarksVersion++;
        mesh.LitVersion = mesh.Version;
    }
}
