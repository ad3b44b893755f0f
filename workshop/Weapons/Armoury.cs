using System.Runtime.InteropServices;
using Korvanth.Workshop.Weapons.Steps;

namespace Korvanth.Workshop.Weapons;

/// <summary>
/// Builds the models of weapons from their recipes. Each is built when it is first needed, once for all clients of the process.
/// </summary>
public static class Armoury
{
    private static readonly Shared<string, WeaponModel> _models = new(Make);

    public static WeaponRecipe Recipe(string name) =>
        Assets.Load<WeaponRecipe>($"Weapons/{name}") ?? throw new ArgumentException($"There is no recipe for a weapon called {name}.");

    public static WeaponModel Get(string name) => _models[name];

    private static WeaponModel Make(string name)
    {
        var recipe = Recipe(name);
        var text = TextOf(recipe);
        var points = Build(recipe, 0).Points.ToDictionary(p => p.Key, p => Metres(p.Value));
        var model = new WeaponModel(Load, points);
        new Wall(model.Levels[0]).Furnish(model, recipe);
        return model;

        Solid Load(int level) => ShapeCache.Get($"weapon {level} {text}", () => Shade(Build(recipe, level), recipe));
    }

    /// <summary>Everything that the shape of the weapon depends on.</summary>
    internal static string TextOf(WeaponRecipe recipe) =>
        Json.Write(recipe) + string.Concat(recipe.Parts.Select(p => p.GetType().Name + (p is Copy copy ? TextOf(Recipe(copy.Of)) : "")));

    private static Kit Build(WeaponRecipe recipe, int level)
    {
        var kit = new Kit(recipe, level);
        foreach (var step in recipe.Parts)
            step.Make(kit);
        kit.Solid.Pop();
        Unwrap(kit.Solid);
        return kit;
    }

    private static Solid Shade(Kit kit, WeaponRecipe recipe)
    {
        var reach = recipe.Hold is "Knife" or "Grenade" or "Pistol" ? 0.045f : 0.09f;
        Occlusion.Shade(kit.Solid, reach, kit.Level == 0 ? 48 : 24, dropHidden: kit.Level > 0);
        return kit.Solid;
    }

    private static Vector3 Metres(Vector3 p) => new(-p.Z * 0.001f, p.Y * 0.001f, p.X * 0.001f);

    /// <summary>
    /// Sets the texture coordinates of the skin. It is projected from the side, continues over the top, and always covers the whole length.
    /// </summary>
    private static void Unwrap(Solid solid)
    {
        var vertices = CollectionsMarshal.AsSpan(solid.Vertices);
        float back = 9,
            front = -9,
            top = -9;
        foreach (ref readonly var v in vertices)
            (back, front, top) = (MathF.Min(back, v.Position.Z), MathF.Max(front, v.Position.Z), MathF.Max(top, v.Position.Y));
        var scale = 1 / MathF.Max(front - back, 0.30f);
        foreach (ref var v in vertices)
        {
            var p = v.Position;
            var isEnd = MathF.Abs(v.Normal.Z) > 0.75f;
            v.LightUv = new((p.Z - back + (isEnd ? p.X : 0)) * scale, (top - p.Y + (isEnd ? 0 : MathF.Abs(p.X) * 0.8f)) * scale / 0.36f);
        }
    }
}
