/*
 * Renders a still picture of a lit solid on the processor, one ray from the eye per pixel. Develop
 * runs three passes, each of which needs the previous one finished for the whole picture: Look
 * fills a Spot per pixel, Print turns spots into colours while reading neighbouring spots, and
 * Smooth softens edges while reading neighbouring colours. Within a pass the rows run in parallel
 * without locks, because a row writes only its own elements and reads only what an earlier pass
 * left. Light is split into Soft and Hard so that only the noisy part is blurred.
 */
using Korvanth.Engine.Lighting;

namespace Korvanth.Workshop.Levels;

/// <summary>Draws a solid by ray casts. It is slower than a graphics card, but needs neither a card nor baked light.</summary>
internal sealed class Photograph(Solid solid, Light light, Matrix4x4 eye)
{
    private const float HalfHeight = 0.6f; // half the height of the visible area at a distance of 1 m
    private const float FarAway = 200;
    private const int SkyRays = 5;

    /// <summary>
    /// The test is false just for triangles made of Mat.Sign. It gets the index of a triangle, not
    /// of a vertex.
    /// </summary>
    private readonly Rays _rays = new(solid.Vertices, solid.Indices, triangle => solid.TriangleMaterials[triangle] != Mat.Sign);

    private struct Spot
    {
        public Vector3 At;
        public Vector3 Normal;
        public Vector3 Color;
        public Vector3 Soft; // light from the sky, blurred later
        public Vector3 Hard; // light from the sun and the lamps
        public Vector3 Ahead;
        /// <summary>
        /// Look leaves this at its default when the ray hits nothing, and Print relies on that 0 to
        /// tell sky from surface.
        /// </summary>
        public float Away; // 0 for the sky
    }

    /// <returns>The pixels in RGBA format, the bottom row first.</returns>
    public byte[] Develop(int width, int height)
    {
        var spots = new Spot[width * height];
        Parallel.For(
            0,
            height,
            y =>
            {
                for (int x = 0; x < width; x++)
                {
                    // Half a pixel is added to aim at pixel centres. Both axes are divided by the
                    // height, so pixels stay square and a wider picture just shows more at the
                    // sides: at 1280 x 720, right ends near 1.07 and up near 0.6.
                    float right = (x + 0.5f - width / 2f) / height * 2 * HalfHeight,
                        up = (y + 0.5f - height / 2f) / height * 2 * HalfHeight;
                    // The seed runs from 0 to 15 over tiles of 4 x 4 pixels, so neighbours send
                    // their sky rays in different directions; pixel (5, 6) gets 1 + 2 * 4 = 9.
                    // Print's window is wider than a tile and so mixes all 16 patterns, except
                    // where it is cut off or neighbours are rejected.
                    spots[y * width + x] = Look(new Vector3(right, up, 1).Direction(eye).Unit(), x % 4 + y % 4 * 4);
                }
            }
        );
        var colors = new Vector3[spots.Length];
        Parallel.For(0, height, y => Print(spots, colors, y, width, height));
        var pixels = new byte[spots.Length * 4];
        Parallel.For(
            0,
            height,
            y =>
            {
                for (int x = 0; x < width; x++)
                {
                    // Tone clamps to 0..1 and Smooth only blends such colours, so the product fits
                    // a byte. The cast cuts off the fraction: 0.5 becomes 127.
                    var c = Smooth(colors, x, y, width, height) * 255;
                    int i = (y * width + x) * 4;
                    (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)c.X, (byte)c.Y, (byte)c.Z, 255);
                }
            }
        );
        return pixels;
    }

    private Spot Look(Vector3 ahead, int seed)
    {
        var from = eye.Translation;
        int triangle = _rays.Hit(from, ahead, FarAway, out var away, out var u, out var v, out _);
        if (triangle < 0)
            return new() { Ahead = ahead, Color = Sky(ahead) };
        var (color, normal, glow) = Surface(triangle, u, v);
        // A triangle seen from behind is lit as if it faced the eye.
        if (Vector3.Dot(normal, ahead) > 0)
            normal = -normal;
        // The point is lifted 1 cm off the surface, or the rays that start here could hit the very
        // triangle they leave.
        var at = from + ahead * away + normal * 0.01f;
        return new()
        {
            Ahead = ahead,
            Away = away,
            At = at,
            Normal = normal,
            Color = color,
            Soft = FromSky(at, normal, seed),
            Hard = FromSun(at, normal) + FromLamps(at, normal) + new Vector3(glow * 4),
        };
    }

    /// <summary>
    /// The hit's u and v are the weights of the second and third corner, and the first gets the
    /// rest: u = v = 0.25 leaves it 0.5. Normals and texture coordinates are blended, but tint and
    /// glow come from the first corner alone. A negative Chart marks a triangle whose Light.Z is a
    /// glow.
    /// </summary>
    private (Vector3 Color, Vector3 Normal, float Glow) Surface(int triangle, float u, float v)
    {
        Vertex a = solid.Vertices[solid.Indices[triangle * 3]],
            b = solid.Vertices[solid.Indices[triangle * 3 + 1]],
            c = solid.Vertices[solid.Indices[triangle * 3 + 2]];
        float w = 1 - u - v;
        var uv = a.Uv * w + b.Uv * u + c.Uv * v;
        var grain = Grain(solid.TriangleMaterials[triangle], uv);
        return (a.Tint * grain, (a.Normal * w + b.Normal * u + c.Normal * v).Unit(), a.Chart < 0 ? a.Light.Z : 0);
    }

    /// <summary>Joints between stones, tiles and boards, and some dirt. The coordinates are in metres.</summary>
    private static float Grain(Mat material, Vector2 uv)
    {
        float dirt =
            0.62f + 0.16f * Noise.Value(uv.X * 2.3f + 90, uv.Y * 2.3f + 90, 997) + 0.1f * Noise.Value(uv.X * 9 + 90, uv.Y * 9 + 90, 997);
        return material switch
        {
            Mat.Paving => dirt * Joint(uv, 1.1f, 0.75f),
            Mat.Stone => dirt * Joint(uv, 0.7f, 0.34f),
            Mat.Roof => dirt * Joint(uv, 0.26f, 0.32f),
            Mat.Wood => dirt * Joint(uv, 5, 0.18f),
            _ => dirt * 1.08f,
        };
    }

    /// <summary>
    /// Returns a brightness factor: 0.66 in the joints, otherwise a value that is constant within a
    /// stone but differs between stones. Every second row is shifted by half a stone. For paving at
    /// (1.0, 0.8), row is 1 and x is 1.41, so the point lies 0.45 m and 0.05 m inside stone (1, 1),
    /// clear of its joints.
    /// </summary>
    private static float Joint(Vector2 uv, float wide, float high)
    {
        float row = MathF.Floor(uv.Y / high),
            x = uv.X / wide + (row % 2 == 0 ? 0 : 0.5f),
            inX = (x - MathF.Floor(x)) * wide,
            inY = uv.Y - row * high;
        return inX < 0.025f || inY < 0.02f ? 0.66f : 0.92f + 0.16f * Noise.Rnd((int)MathF.Floor(x), (int)row);
    }

    /// <summary>
    /// Averages five rays over the hemisphere around the normal. Their density already follows the
    /// cosine to the normal, so the plain mean needs no further weight. A ray that hits something
    /// within 40 m brings a rough reflection: that triangle's tint times dimmed horizon light.
    /// </summary>
    private Vector3 FromSky(Vector3 at, Vector3 normal, int seed)
    {
        // The helper axis must not be parallel to the normal, or the cross product would be zero
        // and have no direction.
        var across = Vector3.Cross(MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, normal).Unit();
        var along = Vector3.Cross(normal, across);
        var sum = Vector3.Zero;
        for (int i = 0; i < SkyRays; i++)
        {
            // With i up to 4 and seed up to 15, share stays between 0.006 and 0.994, so both
            // square roots are real.
            float share = (i + (seed + 0.5f) / 16) / SkyRays,
                aside = MathF.Sqrt(share);
            var (sin, cos) = MathF.SinCos(i * 2.39996f + seed * 3.88322f);
            var direction = across * (cos * aside) + along * (sin * aside) + normal * MathF.Sqrt(1 - share);
            int triangle = _rays.Hit(at, direction, 40, out _, out _, out _, out _);
            sum +=
                triangle < 0
                    ? light.Sky(direction)
                    : solid.Vertices[solid.Indices[triangle * 3]].Tint * light.Horizon * (0.34f * light.SkyPower);
        }
        return sum / SkyRays;
    }

    private Vector3 FromSun(Vector3 at, Vector3 normal)
    {
        // SunDirection points away from the sun, hence the minus. Surfaces turned away return
        // before a ray is spent on them.
        float share = -Vector3.Dot(normal, light.SunDirection);
        return share <= 0 || _rays.Blocked(at, -light.SunDirection, FarAway) ? default : light.Sun * share;
    }

    private Vector3 FromLamps(Vector3 at, Vector3 normal)
    {
        const float reach = 14;
        var sum = Vector3.Zero;
        foreach (var lamp in light.Lamps)
        {
            var way = lamp.At - at;
            float away = way.Length();
            if (away is > reach or < 0.05f)
                continue;
            way /= away;
            // Lamps shine mostly downwards: the second factor is 1 for a lamp straight above, 0.6
            // at the same height and 0.2 below. The third fades to 0 at the reach, so there is no
            // visible edge. A lamp 2 m above a floor gives 0.857 / 4.3 = 0.2.
            float share = Vector3.Dot(way, normal) * (0.6f + 0.4f * way.Y) * (1 - away / reach) / (0.3f + away * away);
            // The limit also drops lamps behind the surface, whose share is negative. The ray ends
            // 15 cm early so that geometry around the lamp doesn't shadow it.
            if (share > 0.004f && !_rays.Blocked(at, way, away - 0.15f))
                sum += lamp.Power * share;
        }
        return sum;
    }

    private Vector3 Sky(Vector3 ahead)
    {
        float cloud =
            Noise.Value(ahead.X * 5 + 40, ahead.Y * 16 + 40, 509) * 0.65f + Noise.Value(ahead.X * 13 + 40, ahead.Y * 37 + 40, 509) * 0.35f;
        return Vector3.Lerp(
            light.Sky(ahead),
            light.Clouds * 1.5f,
            Maths.Smooth(0.5f, 0.8f, cloud) * Maths.Smooth(0.04f, 0.25f, ahead.Y) * 0.6f
        );
    }

    /// <summary>The light of the sky comes from few rays, so it is averaged over neighbours on the same surface.</summary>
    private void Print(Spot[] spots, Vector3[] colors, int y, int width, int height)
    {
        for (int x = 0; x < width; x++)
        {
            ref readonly var spot = ref spots[y * width + x];
            if (spot.Away == 0)
            {
                colors[y * width + x] = Tone(spot.Color);
                continue;
            }
            var (soft, weight) = (Vector3.Zero, 0f);
            for (int j = Math.Max(0, y - 3); j <= Math.Min(height - 1, y + 3); j++)
            for (int i = Math.Max(0, x - 3); i <= Math.Min(width - 1, x + 3); i++)
            {
                ref readonly var other = ref spots[j * width + i];
                if (other.Away == 0 || Vector3.Dot(other.Normal, spot.Normal) < 0.9f)
                    continue;
                // Neighbours off this spot's plane belong to another surface. The tolerance grows
                // with distance, as pixels then lie further apart: 9 cm at 10 m.
                if (MathF.Abs(Vector3.Dot(other.At - spot.At, spot.Normal)) > 0.05f + spot.Away * 0.004f)
                    continue;
                soft += other.Soft;
                weight++;
            }
            // Only the sky's light is averaged; colour, sun and lamps stay per pixel, which keeps
            // texture and shadow edges sharp.
            var lit = spot.Color * (soft / MathF.Max(1, weight) + spot.Hard);
            float haze = 1 - MathF.Exp(-spot.Away * light.FogDensity);
            colors[y * width + x] = Tone(Vector3.Lerp(lit, light.Fog, haze));
        }
    }

    private Vector3 Tone(Vector3 c)
    {
        c *= light.Exposure;
        // Compresses bright light into the range of a screen: 0 stays 0, 1 becomes 0.80, and very
        // large values pass 1 slightly, which the clamp cuts off before the gamma curve.
        c = c * (2.51f * c + new Vector3(0.03f)) / (c * (2.43f * c + new Vector3(0.59f)) + new Vector3(0.14f));
        c = Vector3.Clamp(c, Vector3.Zero, Vector3.One);
        return new(MathF.Pow(c.X, 1 / 2.2f), MathF.Pow(c.Y, 1 / 2.2f), MathF.Pow(c.Z, 1 / 2.2f));
    }

    /// <summary>Smooths jagged edges.</summary>
    private static Vector3 Smooth(Vector3[] colors, int x, int y, int width, int height)
    {
        var here = colors[y * width + x];
        if (x == 0 || y == 0 || x == width - 1 || y == height - 1)
            return here;
        var around =
            (colors[y * width + x - 1] + colors[y * width + x + 1] + colors[(y - 1) * width + x] + colors[(y + 1) * width + x]) / 4;
        // The blend grows with contrast: a difference of 0.05 mixes in 20 % of the neighbours, and
        // from 0.15 on it stays at 60 %.
        return Vector3.Lerp(here, around, Math.Clamp((around - here).Length() * 4, 0, 0.6f));
    }
}
