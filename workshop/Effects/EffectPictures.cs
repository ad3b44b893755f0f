using Korvanth.Engine.Drawing;

namespace Korvanth.Workshop.Effects;

/// <summary>
/// The textures and meshes of effects: particles ("Particles/Smoke"), tracers ("Effects/Streak"), overlays of the whole screen
/// ("Veils/Smoke") and marks on surfaces ("Marks/Plaster1"). All marks share one texture ("Marks/All").
/// </summary>
public sealed class EffectPictures : ComputedAssets
{
    /// <summary>Metres from the head of the tracer, where its origin is, to its end.</summary>
    private const float StreakLength = 0.5395f;

    public EffectPictures()
    {
        foreach (var name in ParticleShapes.Names)
            Add("Particles/" + name, () => ParticleShapes.Get(name));
        Add("Effects/Streak", Streak);
        Add("Veils/Smoke", Veils.Smoke);
        Add("Veils/Heat", Veils.Heat);
        Add("Veils/Lens", Veils.Lens);
        Add("Marks/All", () => Marks.Sheet);
        foreach (var (name, _) in Marks.All)
            Add("Marks/" + name, () => Marks.Get(name));
    }

    /// <summary>Two crossed bands that fade towards the end. They are visible from every side.</summary>
    private static Mesh Streak()
    {
        const float half = 0.01f;
        var corners = new List<Vector3>();
        var triangles = new List<int>();
        foreach (var side in new[] { Vector3.UnitX, Vector3.UnitY })
        {
            var first = corners.Count;
            corners.AddRange([
                -side * half,
                side * half,
                side * half - Vector3.UnitZ * StreakLength,
                -side * half - Vector3.UnitZ * StreakLength,
            ]);
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new()
        {
            Vertices = [.. corners],
            Triangles = [.. triangles],
            Uvs = [.. Enumerable.Repeat<Vector2[]>([new(0, 0.5f), new(1, 0.5f), new(1, 0), new(0, 0)], 2).SelectMany(u => u)],
        };
    }
}
