using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Drawing;

/// <summary>Creates the texture of clouds: a group of soft balls lit from above. It must not be rotated.</summary>
internal static class CloudPicture
{
    private const int Size = 128;
    private const int Billows = 22;

    /// <summary>The light comes from above, the left and the front.</summary>
    private static readonly Vector3 _light = Vector3.Normalize(new(-0.35f, 0.85f, 0.4f));

    public static Texture Draw()
    {
        var billows = Heap();
        var pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            var (light, cover) = At(billows, (i % Size + 0.5f) / Size * 2 - 1, (i / Size + 0.5f) / Size * 2 - 1);
            pixels[i * 4] = pixels[i * 4 + 1] = pixels[i * 4 + 2] = Byte(light);
            pixels[i * 4 + 3] = Byte(cover);
        }
        return new(Size, Size, pixels) { Name = "Cloud", Repeats = false };

        static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
    }

    /// <summary>Large balls in the centre, small ones around it. The values are x, y, distance and radius.</summary>
    private static Vector4[] Heap()
    {
        var dice = new Random(12);
        var billows = new Vector4[Billows];
        for (int i = 0; i < Billows; i++)
        {
            float far = 0.58f * MathF.Sqrt((i + 0.5f) / Billows),
                turn = i * 2.4f;
            var radius = 0.40f - 0.22f * far / 0.58f + 0.05f * dice.NextSingle();
            billows[i] = new(far * MathF.Cos(turn), far * MathF.Sin(turn), 0.25f * dice.NextSingle() - far * 0.4f, radius);
        }
        return billows;
    }

    private static (float Light, float Cover) At(Vector4[] billows, float x, float y)
    {
        // Noise at the edges hides the shape of the balls.
        x += 0.07f * (Noise.Fbm(x * 0.5f + 0.5f, y * 0.5f + 0.5f, 6, 3, 3) - 0.5f);
        y += 0.07f * (Noise.Fbm(x * 0.5f + 0.5f, y * 0.5f + 0.5f, 6, 3, 8) - 0.5f);
        float light = 0,
            weight = 1e-5f,
            cover = 0;
        foreach (var billow in billows)
        {
            var away = new Vector2(x - billow.X, y - billow.Y) / billow.W;
            var inside = 1 - away.LengthSquared();
            if (inside <= 0)
                continue;
            var depth = MathF.Sqrt(inside);
            // A smooth maximum of all balls.
            var share = MathF.Exp((billow.Z + depth * billow.W) * 14) * inside;
            light += share * Vector3.Dot(new Vector3(away, depth), _light);
            weight += share;
            cover = MathF.Max(cover, Maths.Smooth(0, 0.55f, inside));
        }
        return (0.80f + 0.20f * light / weight + 0.05f * y, cover);
    }
}
