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

    private Vector2 Middle => new(At.M41, At.M43);
    private Vector2 AxisX => new(At.M11, At.M13);
    private Vector2 AxisZ => new(At.M31, At.M33);

    /// <summary>The height of the top at a position, or NaN outside of the shape.</summary>
    public float TopAt(float x, float z, float rim = 0)
    {
        var place = Local(new(x, z));
        float reachX = Size.X / 2 + rim,
            reachZ = Size.Z / 2 + rim;
        bool isOutside = Round
            ? place.X * place.X + place.Y * place.Y > reachX * reachX
            : MathF.Abs(place.X) > reachX || MathF.Abs(place.Y) > reachZ;
        if (isOutside)
            return float.NaN;
        return At.M42 + Size.Y + (Rise == 0 ? 0 : Rise * Math.Clamp(place.Y / Size.Z + .5f, 0, 1));
    }

    /// <summary>Returns how far a circle must move to leave the outline seen from above. Zero if they don't touch.</summary>
    public Vector2 Push(Vector2 centre, float radius)
    {
        var place = Local(centre);
        var half = new Vector2(Size.X / 2, Size.Z / 2);
        if (Round)
        {
            float fromMiddle = place.Length();
            return fromMiddle >= half.X + radius || fromMiddle < 1e-5f
                ? default
                : (centre - Middle) / fromMiddle * (half.X + radius - fromMiddle);
        }
        var way = place - Vector2.Clamp(place, -half, half);
        float distance = way.Length();
        if (distance >= radius)
            return default;
        if (distance > 1e-5f)
            way *= (radius - distance) / distance;
        else
        {
            // The centre is inside. The nearest side is the way out.
            float toSideX = half.X - MathF.Abs(place.X),
                toSideZ = half.Y - MathF.Abs(place.Y);
            way = toSideX < toSideZ ? new((toSideX + radius) * MathF.Sign(place.X), 0) : new(0, (toSideZ + radius) * MathF.Sign(place.Y));
        }
        return AxisX * way.X + AxisZ * way.Y;
    }

    private Vector2 Local(Vector2 place) => new(Vector2.Dot(place - Middle, AxisX), Vector2.Dot(place - Middle, AxisZ));

    /// <summary>Adds the shape's triangles, for ray casts and for the radar.</summary>
    public void Into(Solid s)
    {
        s.Push(At);
        float x = Size.X / 2,
            z = Size.Z / 2,
            near = Size.Y,
            far = Size.Y + Rise;
        if (Round)
            s.Lathe(12, true, new(x, 0), new(x, near));
        else
        {
            s.Poly(Vector3.UnitY, new(-x, near, -z), new(x, near, -z), new(x, far, z), new(-x, far, z));
            s.Poly(-Vector3.UnitY, new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z));
            s.Poly(-Vector3.UnitZ, new(-x, 0, -z), new(x, 0, -z), new(x, near, -z), new(-x, near, -z));
            s.Poly(Vector3.UnitZ, new(-x, 0, z), new(x, 0, z), new(x, far, z), new(-x, far, z));
            s.Poly(Vector3.UnitX, new(x, 0, -z), new(x, 0, z), new(x, far, z), new(x, near, -z));
            s.Poly(-Vector3.UnitX, new(-x, 0, -z), new(-x, 0, z), new(-x, far, z), new(-x, near, -z));
        }
        s.Pop();
    }
}
