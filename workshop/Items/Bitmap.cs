namespace Korvanth.Workshop.Items;

/// <summary>A picture in sRGB with premultiplied alpha. All values are from 0 to 1.</summary>
public sealed class Bitmap(int width, int height)
{
    public readonly int Width = width;
    public readonly int Height = height;
    public readonly Vector4[] Pixels = new Vector4[width * height];

    public void Over(int i, Vector3 c, float a)
    {
        ref var p = ref Pixels[i];
        p = p * (1 - a) + new Vector4(c * a, a);
    }

    /// <summary>Interpolates between pixels. u and v are from 0 to 1. Outside of the picture it is transparent.</summary>
    public Vector4 Sample(float u, float v)
    {
        float x = u * Width - .5f,
            y = v * Height - .5f;
        int i = (int)MathF.Floor(x),
            j = (int)MathF.Floor(y);
        x -= i;
        y -= j;
        Vector4 At(int a, int b) => (uint)a < (uint)Width && (uint)b < (uint)Height ? Pixels[b * Width + a] : default;
        return Vector4.Lerp(Vector4.Lerp(At(i, j), At(i + 1, j), x), Vector4.Lerp(At(i, j + 1), At(i + 1, j + 1), x), y);
    }

    public byte[] Bytes()
    {
        var r = new byte[Pixels.Length * 4];
        for (int i = 0; i < Pixels.Length; i++)
        {
            var p = Pixels[i];
            float k = p.W > 1e-4f ? 255 / p.W : 0;
            r[i * 4] = (byte)Math.Clamp(p.X * k + .5f, 0, 255);
            r[i * 4 + 1] = (byte)Math.Clamp(p.Y * k + .5f, 0, 255);
            r[i * 4 + 2] = (byte)Math.Clamp(p.Z * k + .5f, 0, 255);
            r[i * 4 + 3] = (byte)Math.Clamp(p.W * 255 + .5f, 0, 255);
        }
        return r;
    }

    /// <summary>The pixels in the order of a texture: the bottom row first.</summary>
    public byte[] Upright()
    {
        var bytes = Bytes();
        var row = Width * 4;
        for (int y = 0; y < Height / 2; y++)
        {
            int top = y * row,
                low = (Height - 1 - y) * row;
            for (int i = 0; i < row; i++)
                (bytes[top + i], bytes[low + i]) = (bytes[low + i], bytes[top + i]);
        }
        return bytes;
    }
}
