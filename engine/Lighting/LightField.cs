namespace Korvanth.Engine.Lighting;

/// <summary>A grid of light probes in a level, which lights moving objects like their surroundings.</summary>
public sealed class LightField
{
    /// <summary>The distance between two probes in metres.</summary>
    public const float Step = 2;

    /// <summary>The light from six directions (right, left, up, down, forwards, backwards) and the share of sunlight.</summary>
    internal const int SidesPerPoint = 7;

    private readonly Vector3 _low;
    private readonly int _width,
        _height,
        _depth;

    /// <summary>The share of sunlight is x of the seventh value. It is negative for a probe inside an object.</summary>
    internal readonly Vector3[] Points;

    internal LightField(Box area, Vector3[]? points = null)
    {
        _low = area.Min;
        _width = (int)(area.Size.X / Step) + 2;
        _height = (int)(area.Size.Y / Step) + 2;
        _depth = (int)(area.Size.Z / Step) + 2;
        var length = _width * _height * _depth * SidesPerPoint;
        if (points != null && points.Length != length)
            throw new InvalidDataException("The light in the air belongs to another level.");
        Points = points ?? new Vector3[length];
    }

    /// <param name="rays">The number of samples for each direction.</param>
    internal static LightField Find(Skylight sky, Box area, int rays, ParallelOptions options)
    {
        var field = new LightField(area);
        Parallel.For(
            0,
            field._width * field._depth,
            options,
            column =>
            {
                for (int y = 0; y < field._height; y++)
                {
                    int x = column % field._width,
                        z = column / field._width;
                    Ask(sky, field._low + new Vector3(x, y, z) * Step, rays, field.Points.AsSpan(field.Index(x, y, z), SidesPerPoint));
                }
            }
        );
        return field;
    }

    private static void Ask(Skylight sky, Vector3 at, int rays, Span<Vector3> sides)
    {
        ReadOnlySpan<Vector3> directions = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        var inside = 0;
        for (int i = 0; i < 6; i++)
        {
            var light = sky.At(at, directions[i], rays, i * 31);
            sides[i] = new(light.X, light.Y, light.Z);
            if (light.W < 0)
                inside++;
        }
        sides[6] = new(inside > 2 ? -1 : sky.SunAt(at, 1, 24), 0, 0);
    }

    /// <summary>Interpolates the nearest probes that are not inside an object.</summary>
    /// <returns>Returns the share of sunlight, or a negative value if all probes are inside an object.</returns>
    public float Read(Vector3 at, Span<Vector3> sides)
    {
        var place = Vector3.Clamp((at - _low) / Step, Vector3.Zero, new(_width - 1.001f, _height - 1.001f, _depth - 1.001f));
        int x = (int)place.X,
            y = (int)place.Y,
            z = (int)place.Z;
        var part = place - new Vector3(x, y, z);
        float sun = 0,
            total = 0;
        sides.Clear();
        for (int i = 0; i < 8; i++)
        {
            int dx = i & 1,
                dy = i >> 1 & 1,
                dz = i >> 2;
            var point = Points.AsSpan(Index(x + dx, y + dy, z + dz), SidesPerPoint);
            if (point[6].X < 0)
                continue;
            var weight = (dx == 0 ? 1 - part.X : part.X) * (dy == 0 ? 1 - part.Y : part.Y) * (dz == 0 ? 1 - part.Z : part.Z) + 1e-4f;
            for (int side = 0; side < 6; side++)
                sides[side] += point[side] * weight;
            sun += point[6].X * weight;
            total += weight;
        }
        if (total <= 0)
            return -1;
        for (int side = 0; side < 6; side++)
            sides[side] /= total;
        return sun / total;
    }

    private int Index(int x, int y, int z) => ((z * _height + y) * _width + x) * SidesPerPoint;
}
