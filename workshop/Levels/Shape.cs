using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>The material of a surface. Bullet holes, sounds and the penetration of bullets depend on it.</summary>
public enum Substance
{
    Ground,
    Tile,
    Concrete,
    Brick,
    Plaster,
    Wood,
    ThinWood,
    Metal,
    ThinMetal,
    SolidMetal,
    MetalGrate,
    Glass,
    Cardboard,
}

[Flags]
public enum Stops
{
    People = 1,
    Shots = 2,
    Looks = 4,
    All = 7,
}

/// <summary>
/// An upright box or cylinder. The origin is at the middle of its base. For stairs and ramps, Rise is how much higher the top is at one
/// end. All collisions of levels consist of these shapes.
/// </summary>
public readonly record struct Shape(
    Matrix4x4 At,
    Vector3 Size,
    Substance Substance,
    Stops Stops = Stops.All,
    float Rise = 0,
    bool Round = false
)
{
    public float Bottom => At.M42;

    /// <summary>The height of the top at a position, or NaN outside of the shape.</summary>
    public float TopAt(float x, float z, float rim = 0)
    {
        float dx = x - At.M41,
            dz = z - At.M43,
            lx = dx * At.M11 + dz * At.M13,
            lz = dx * At.M31 + dz * At.M33;
        if (
            Round
                ? lx * lx + lz * lz > (Size.X / 2 + rim) * (Size.X / 2 + rim)
                : MathF.Abs(lx) > Size.X / 2 + rim || MathF.Abs(lz) > Size.Z / 2 + rim
        )
            return float.NaN;
        return At.M42 + Size.Y + (Rise == 0 ? 0 : Rise * Math.Clamp(lz / Size.Z + .5f, 0, 1));
    }

    /// <summary>Returns how far a circle must move to leave the outline seen from above. Zero if they don't touch.</summary>
    public Vector2 Push(Vector2 p, float r)
    {
        Vector2 d = p - new Vector2(At.M41, At.M43),
            ax = new(At.M11, At.M13),
            az = new(At.M31, At.M33),
            l = new(Vector2.Dot(d, ax), Vector2.Dot(d, az)),
            h = new(Size.X / 2, Size.Z / 2);
        if (Round)
        {
            float n = l.Length();
            return n >= h.X + r || n < 1e-5f ? default : d / n * (h.X + r - n);
        }
        var q = Vector2.Clamp(l, -h, h);
        var o = l - q;
        float m = o.Length();
        if (m >= r)
            return default;
        if (m > 1e-5f)
            o *= (r - m) / m;
        else
        {
            float x = h.X - MathF.Abs(l.X),
                z = h.Y - MathF.Abs(l.Y);
            o = x < z ? new((x + r) * MathF.Sign(l.X), 0) : new(0, (z + r) * MathF.Sign(l.Y));
        }
        return ax * o.X + az * o.Y;
    }

    /// <summary>Adds the shape's triangles, for ray casts and for the radar.</summary>
    public void Into(Solid s)
    {
        s.Push(At);
        float w = Size.X / 2,
            d = Size.Z / 2,
            h = Size.Y,
            k = h + Rise;
        if (Round)
            s.Lathe(12, true, new(w, 0), new(w, h));
        else
        {
            s.Poly(Vector3.UnitY, new(-w, h, -d), new(w, h, -d), new(w, k, d), new(-w, k, d));
            s.Poly(-Vector3.UnitY, new(-w, 0, -d), new(w, 0, -d), new(w, 0, d), new(-w, 0, d));
            s.Poly(-Vector3.UnitZ, new(-w, 0, -d), new(w, 0, -d), new(w, h, -d), new(-w, h, -d));
            s.Poly(Vector3.UnitZ, new(-w, 0, d), new(w, 0, d), new(w, k, d), new(-w, k, d));
            s.Poly(Vector3.UnitX, new(w, 0, -d), new(w, 0, d), new(w, k, d), new(w, h, -d));
            s.Poly(-Vector3.UnitX, new(-w, 0, -d), new(-w, 0, d), new(-w, k, d), new(-w, h, -d));
        }
        s.Pop();
    }
}
