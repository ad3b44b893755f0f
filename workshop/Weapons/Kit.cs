using System.Runtime.InteropServices;

namespace Korvanth.Workshop.Weapons;

/// <summary>
/// The methods with which the steps of a recipe build a weapon. Lengths are in millimetres. Parts that would be smaller than a pixel are
/// left out. Level 0 is the player's own weapon, 1 is for other players nearby, 2 for distant ones.
/// </summary>
public sealed class Kit
{
    public readonly Solid Solid = new() { EdgeTint = new(1.7f), UvScale = .004f };
    public readonly Dictionary<string, Vector3> Points = [];
    public readonly int Level;
    private WeaponRecipe _recipe;
    private readonly float _small;
    private int _settled;
    private Vector3 _plain = Vector3.One;

    public Kit(WeaponRecipe recipe, int level)
    {
        _recipe = recipe;
        Level = level;
        _small = level switch
        {
            0 => 0,
            1 => 7,
            _ => 15,
        };
        Solid.Push(Matrix4x4.CreateScale(.001f) * Place.Of(Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitX, default));
    }

    /// <summary>Changes the recipe whose colours the next steps use. Returns the previous one.</summary>
    public WeaponRecipe Colours(WeaponRecipe other)
    {
        var before = _recipe;
        _recipe = other;
        return before;
    }

    public void Paint(string name, float shade = 1)
    {
        Settle();
        var (hex, gloss, skin) = name switch
        {
            "Metal" => (_recipe.Metal, .55f, 0f),
            "Shell" => (_recipe.Shell, .45f, 1f),
            "Blade" => (_recipe.Shell, .85f, 1f),
            "Second" => (_recipe.Second, .28f, 1f),
            "Grip" => (_recipe.Grip, .10f, 0f),
            "Accent" => (_recipe.Accent, .30f, 0f),
            "Steel" => ("#AEB7BD", .80f, 0f),
            "Dark" => ("#121416", .20f, 0f),
            "Glass" => ("#3A7FA0", 1f, 0f),
            "Brass" => ("#D8B25A", .80f, 0f),
            _ => (name, .30f, 0f),
        };
        Solid.Paint(Mat.Plain, hex, gloss, skin);
        _plain = Solid.Tint;
        Solid.Tint = Vector3.Min(Solid.Tint * shade, Vector3.One);
    }

    /// <summary>
    /// Stores the brightness of the colour in each new vertex, because a skin replaces the colour but keeps shade and worn edges.
    /// </summary>
    public void Settle()
    {
        var vs = CollectionsMarshal.AsSpan(Solid.Vertices);
        float l = _plain.X + _plain.Y + _plain.Z;
        for (; _settled < vs.Length; _settled++)
            vs[_settled].Light.W = .43f * Math.Clamp((vs[_settled].Tint.X + vs[_settled].Tint.Y + vs[_settled].Tint.Z) / l, .5f, 1.5f);
    }

    public void Slab(ReadOnlySpan<Vector2> outline, float z0, float z1, float bevel, float taper = 0)
    {
        Vector2 lo = outline[0],
            hi = lo;
        foreach (var p in outline)
        {
            lo = Vector2.Min(lo, p);
            hi = Vector2.Max(hi, p);
        }
        if (MathF.Min(hi.X - lo.X, hi.Y - lo.Y) < _small || Level > 0 && z1 - z0 < 5 && MathF.Max(hi.X - lo.X, hi.Y - lo.Y) < 60)
            return;
        if (Level == 2 || Level == 1 && bevel < 4)
            bevel = taper = 0;
        Solid.Slab(Level == 0 ? outline : Simpler(outline, Level == 1 ? 1.5f : 5), z0, z1, bevel, taper);
    }

    /// <summary>An extruded outline, half on each side of the weapon's middle.</summary>
    public void Side(float half, float bevel, params ReadOnlySpan<float> xy)
    {
        var o = new Vector2[xy.Length / 2];
        for (int i = 0; i < o.Length; i++)
            o[i] = new(xy[i * 2], xy[i * 2 + 1]);
        Slab(o, -half, half, bevel);
    }

    private static Vector2[] Simpler(ReadOnlySpan<Vector2> o, float error)
    {
        var l = o.ToArray().ToList();
        while (l.Count > 4)
        {
            int best = -1;
            float least = error;
            for (int i = 0; i < l.Count; i++)
            {
                Vector2 a = l[(i + l.Count - 1) % l.Count],
                    b = l[(i + 1) % l.Count],
                    d = b - a;
                float off = d.Length() < 1e-3f ? 0 : MathF.Abs((l[i].X - a.X) * d.Y - (l[i].Y - a.Y) * d.X) / d.Length();
                if (off < least)
                    (least, best) = (off, i);
            }
            if (best < 0)
                break;
            l.RemoveAt(best);
        }
        return [.. l];
    }

    public void Box(float x, float y, float z, float length, float height, float width, float bevel = 0)
    {
        if (MathF.Max(length, height) < _small * 1.6f || MathF.Min(length, height) < _small * .5f || Level > 0 && width < 4)
            return;
        Solid.Box(new Vector3(x, y, z), new Vector3(length, height, width), Level == 0 || Level == 1 && bevel >= 4 ? bevel : 0);
    }

    public int Sides(int n) =>
        Level == 0 ? n
        : Level == 1 ? Math.Max(6, n * 2 / 3)
        : 5;

    public void Rod(Vector2 a, Vector2 b, float ra, float rb = -1, int sides = 12, float bevel = 0, float z = 0)
    {
        if (rb < 0)
            rb = ra;
        if (MathF.Max(ra, rb) * 2 < _small || (b - a).Length() < _small * .5f)
            return;
        Solid.Rod(new(a, z), new(b, z), ra, rb, Sides(sides), true, Level == 0 ? bevel : 0);
    }

    /// <summary>
    /// A shape turned on a lathe. Its axis points forward or up. Each point of the profile is a radius and a position along the axis.
    /// </summary>
    public void Turned(Vector2 at, Vector2[] profile, bool up, int sides = 14, float z = 0)
    {
        if (profile.Max(p => p.X) * 2 < _small)
            return;
        Solid.Push(
            up
                ? Place.Of(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, new(at, z))
                : Place.Of(-Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, new(at, z))
        );
        Solid.Lathe(Sides(sides), true, profile);
        Solid.Pop();
    }

    public void Cord(Vector3[] path, float radius, int sides = 7)
    {
        if (radius * 2 < _small)
            return;
        Solid.Tube(path, _ => new(radius), Sides(sides));
    }

    public void Part(ModelPart p) => Solid.Bone = (byte)p;
}
