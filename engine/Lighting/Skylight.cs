using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>Computes the light at a point by casting rays in many directions. It is thread-safe.</summary>
/// <param name="thrownBack">The light that a triangle reflects at a point. Null before the first reflection.</param>
internal sealed class Skylight(Rays rays, Light light, Func<int, float, float, Vector3>? thrownBack)
{
    // Each number of rays needs its own set, because every n-th direction of a larger set would leave out half of the sky.
    private static readonly Shared<int, Vector3[]> _spirals = new(Spiral);

    /// <summary>Places with less light are lifted.</summary>
    private const float Dusk = 0.24f;

    /// <summary>The light that is added to complete darkness. It has half of the sky's hue.</summary>
    private readonly Vector3 _shade = (light.Zenith / MathF.Max(Mean(light.Zenith), 0.01f) + Vector3.One) * 0.055f;

    /// <summary>Directions around +z, with more rays where they matter more.</summary>
    private static Vector3[] Spiral(int count)
    {
        var directions = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            float share = (i + 0.5f) / count,
                aside = MathF.Sqrt(share);
            var (sin, cos) = MathF.SinCos(i * 2.39996323f);
            directions[i] = new(cos * aside, sin * aside, MathF.Sqrt(1 - share));
        }
        return directions;
    }

    /// <param name="seed">Rotates the directions, so that neighbouring points have different errors.</param>
    /// <returns>Returns the light in xyz, and in w the share of sunlight, or -1 if the point is inside an object.</returns>
    public Vector4 At(Vector3 point, Vector3 normal, int count, int seed)
    {
        var across = Vector3.Cross(MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, normal).Unit();
        var along = Vector3.Cross(normal, across);
        point += normal * 0.006f;
        var (sin, cos) = MathF.SinCos(Noise.Rnd(seed, 1) * MathF.Tau);
        var inside = 0;
        var sum = Vector3.Zero;
        foreach (var d in _spirals[count])
        {
            var direction = across * (d.X * cos - d.Y * sin) + along * (d.X * sin + d.Y * cos) + normal * d.Z;
            var triangle = rays.Hit(point, direction, 60, out var distance, out var u, out var v, out var back);
            if (triangle < 0)
                sum += light.Sky(direction);
            else if (back && distance < 1.5f)
                inside++;
            else if (!back && thrownBack != null)
                sum += thrownBack(triangle, u, v);
        }
        if (inside * 3 > count)
            return new(0, 0, 0, -1);
        var sun = Vector3.Dot(normal, -light.SunDirection) <= 0 ? 0 : SunAt(point, seed, Math.Clamp(count / 4, 4, 12));
        return new(Lifted(sum / count + Lamps(point, normal)), sun);
    }

    /// <summary>The eye gets used to dark places: where little light arrives, walls are blue instead of black.</summary>
    private Vector3 Lifted(Vector3 arriving)
    {
        var dark = 1 - Mean(arriving) / Dusk;
        return dark <= 0 ? arriving : arriving + _shade * (dark * dark);
    }

    private static float Mean(Vector3 light) => (light.X + light.Y + light.Z) / 3;

    /// <summary>The visible share of the sun.</summary>
    public float SunAt(Vector3 point, int seed, int count)
    {
        var towards = -light.SunDirection;
        var across = Vector3.Cross(Vector3.UnitX, towards).Unit();
        var along = Vector3.Cross(towards, across);
        var open = 0;
        var turn = Noise.Rnd(seed, 9) * MathF.Tau;
        for (int i = 0; i < count; i++)
        {
            var aside = MathF.Sqrt((i + 0.5f) / count) * light.SunSize;
            var (sin, cos) = MathF.SinCos(i * 2.4f + turn);
            if (!rays.Blocked(point, towards + across * (cos * aside) + along * (sin * aside), 120))
                open++;
        }
        return open / (float)count;
    }

    private Vector3 Lamps(Vector3 point, Vector3 normal)
    {
        const float reach = 14;
        var sum = Vector3.Zero;
        foreach (var lamp in light.Lamps)
        {
            var way = lamp.At - point;
            var distance = way.Length();
            if (distance is > reach or < 0.05f)
                continue;
            way /= distance;
            var share = Vector3.Dot(way, normal) * (0.6f + 0.4f * way.Y) * (1 - distance / reach);
            if (share > 0.002f && !rays.Blocked(point, way, distance - 0.15f))
                sum += lamp.Power * (share / (0.3f + distance * distance));
        }
        return sum;
    }
}
