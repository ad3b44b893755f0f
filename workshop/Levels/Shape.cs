using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>What a surface is made of: holes, sounds and how deep a shot goes depend on it.</summary>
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
/// A box, or a cylinder, standing upright on its frame's origin; Rise lifts its top along z, for stairs and ramps.
/// Everything that can be walked on, shot at or hidden behind is made of these.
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

    /// <summary>The height of its top at a place, or NaN beside it.</summary>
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

    /// <summary>Pushes a circle out of the outline seen from above; zero when they do not touch.</summary>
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

    /// <summary>Triangles for rays: sight lines, and the radar picture.</summary>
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
