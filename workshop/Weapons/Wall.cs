namespace Korvanth.Workshop.Weapons;

/// <summary>Finds positions on the left side of a weapon for its stickers, kill counter and charm.</summary>
internal sealed class Wall(Solid weapon)
{
    private readonly Rays _rays = new(weapon.Vertices, weapon.Indices);

    public void Furnish(WeaponModel model, WeaponRecipe recipe)
    {
        for (int i = 0; i < recipe.Stickers.Length; i++)
            if (Sticker(recipe.Stickers[i]) is { } sticker)
                model.Stickers.Add(sticker);
            else
                model.Faults.Add($"sticker {i + 1} lies over an edge");
        if (At(recipe.Charm.X, recipe.Charm.Y) is { } charm)
        {
            var edge = LowerEdge(recipe.Charm, charm.Part);
            (model.Charm, model.CharmPart) = (new(charm.X - 0.002f, edge * 0.001f, recipe.Charm.X * 0.001f), charm.Part);
        }
        else if (recipe.Stickers.Length > 0)
            model.Faults.Add("nothing to hang a charm on");
        if (recipe.Counter != default && At(recipe.Counter.X, recipe.Counter.Y) is { } wall)
            model.Counter =
                Matrix4x4.CreateRotationX(-recipe.Counter.Z * Maths.DegToRad)
                * Matrix4x4.CreateTranslation(wall.X - 0.001f, recipe.Counter.Y * 0.001f, recipe.Counter.X * 0.001f);
    }

    /// <summary>The distance of the surface from the middle at a position in millimetres, and the part to which it belongs.</summary>
    private (float X, ModelPart Part)? At(float along, float up)
    {
        const float outside = 0.3f;
        int triangle = _rays.Hit(
            new(-outside, up * 0.001f, along * 0.001f),
            Vector3.UnitX,
            2 * outside,
            out float distance,
            out _,
            out _,
            out _
        );
        return triangle < 0 ? null : (distance - outside, (ModelPart)weapon.Vertices[weapon.Indices[triangle * 3]].Bone0);
    }

    /// <summary>The lower edge of the surface, where a charm hangs so that it can swing. A magazine below doesn't count.</summary>
    private float LowerEdge(Vector2 place, ModelPart part)
    {
        const float deepest = 45;
        var up = place.Y;
        while (place.Y - up < deepest && At(place.X, up - 1) is { } lower && lower.Part == part)
            up--;
        return up;
    }

    /// <summary>A square on the surface for a sticker. Null if the surface has a step there.</summary>
    private (ModelPart, Solid)? Sticker(Vector3 place)
    {
        var found = new (float X, ModelPart Part)[9];
        for (int i = 0; i < 9; i++)
        {
            if (At(place.X + (i % 3 - 1) * place.Z * 0.5f, place.Y + (i / 3 - 1) * place.Z * 0.5f) is not { } wall)
                return null;
            found[i] = wall;
        }
        if (found.Max(f => f.X) - found.Min(f => f.X) > 0.0045f || found.Any(f => f.Part != found[4].Part))
            return null;
        var solid = new Solid { Mask = 1 };
        float x = found.Min(f => f.X) - 0.0006f,
            half = place.Z * 0.0005f;
        Vector3 Corner(float u, float v) => new(x, place.Y * 0.001f + v * half, place.X * 0.001f + u * half);
        solid.Facet(
            -Vector3.UnitX,
            [Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)],
            default,
            [new(1, 1), new(0, 1), new(0, 0), new(1, 0)]
        );
        foreach (ref var v in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(solid.Vertices))
            (v.LightUv, v.Light.W) = (new(v.Uv.X, 1 - v.Uv.Y), 0.5f);
        return (found[4].Part, solid);
    }
}
