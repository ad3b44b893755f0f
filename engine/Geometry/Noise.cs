/*
 * Turns integer cell coordinates into repeatable random numbers and builds smooth, layered and
 * cellular patterns from them. Value and Cells wrap the cells around a point into the period
 * before hashing, so opposite borders see the same numbers. The period is a divisor and must not
 * be zero.
 */
namespace Korvanth.Engine.Geometry;

/// <summary>Deterministic noise. All functions repeat after `period` cells, so that textures have no seams.</summary>
public static class Noise
{
    public static uint Hash(int x, int y, int s = 0)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + s * 1274126177);
        h = (h ^ (h >> 13)) * 1274126177;
        return h ^ (h >> 16);
    }

    /// <summary>
    /// The low 24 bits fit a float exactly, so the result can be 0 but stays below 1.
    /// </summary>
    public static float Rnd(int x, int y, int s = 0) => (Hash(x, y, s) & 0xffffff) / 16777216f;

    /// <summary>
    /// C# keeps the sign in a remainder, hence the addition: -1 with p = 4 gives -1, then 3.
    /// </summary>
    private static int Wrap(int x, int p) => ((x % p) + p) % p;

    public static float Value(float x, float y, int period, int seed = 0)
    {
        int xi = (int)MathF.Floor(x),
            yi = (int)MathF.Floor(y);
        float fx = x - xi,
            fy = y - yi;
        // This curve is flat at 0 and 1, so neighbouring cells join without a crease.
        fx = fx * fx * fx * (fx * (fx * 6 - 15) + 10);
        fy = fy * fy * fy * (fy * (fy * 6 - 15) + 10);
        int x0 = Wrap(xi, period),
            x1 = Wrap(xi + 1, period),
            y0 = Wrap(yi, period),
            y1 = Wrap(yi + 1, period);
        return Maths.Lerp(Maths.Lerp(Rnd(x0, y0, seed), Rnd(x1, y0, seed), fx), Maths.Lerp(Rnd(x0, y1, seed), Rnd(x1, y1, seed), fx), fy);
    }

    public static float Fbm(float u, float v, int cells, int octaves = 5, int seed = 0, float gain = .5f)
    {
        float s = 0,
            a = 1,
            t = 0;
        for (int i = 0; i < octaves; i++)
        {
            s += a * Value(u * cells, v * cells, cells, seed + i * 17);
            t += a;
            a *= gain;
            // The period doubles with the frequency, so the sum still repeats when u or v grows by
            // 1.
            cells *= 2;
        }
        return s / t;
    }

    /// <summary>The distances to the nearest two random points, and the id of the nearest one.</summary>
    public static (float f1, float f2, uint id) Cells(float x, float y, int period, int seed = 0)
    {
        int xi = (int)MathF.Floor(x),
            yi = (int)MathF.Floor(y);
        float a = 9,
            b = 9;
        uint id = 0;
        for (int j = -1; j <= 1; j++)
        for (int i = -1; i <= 1; i++)
        {
            int cx = Wrap(xi + i, period),
                cy = Wrap(yi + j, period);
            // The wrapped cell selects the random offset, but the unwrapped one places the point,
            // so distances stay right across the seam.
            float dx = xi + i + Rnd(cx, cy, seed) - x,
                dy = yi + j + Rnd(cx, cy, seed + 7) - y,
                d = MathF.Sqrt(dx * dx + dy * dy);
            if (d < a)
            {
                b = a;
                a = d;
                id = Hash(cx, cy, seed + 3);
            }
            else if (d < b)
                b = d;
        }
        return (a, b, id);
    }
}
