using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

internal sealed class GpuTexture(GraphicsDevice device) : GpuHandle(device.ToDelete)
{
    public readonly uint Id = device.Gl.GenTexture();
    public int Version;
    public int SettingsVersion = -1;
    public int Width;
    public int Height;

    public override void Delete() => device.Gl.DeleteTexture(Id);

    /// <summary>Brings the newest pixels over, and no more than the quality allows.</summary>
    public unsafe void Update(Texture texture)
    {
        var gl = device.Gl;
        device.Bind(0, this);
        if (Version != texture.Version)
        {
            Version = texture.Version;
            texture.ChangedRows = default;
            var (width, height, pixels) = (texture.Width, texture.Height, texture.Rgba);
            while (Math.Max(width, height) > Quality.TextureLimit && texture.HasMipmaps)
                (width, height, pixels) = Halve(width, height, pixels);
            fixed (byte* p = pixels)
                if ((width, height) == (Width, Height))
                    gl.TexSubImage2D(
                        TextureTarget.Texture2D,
                        0,
                        0,
                        0,
                        (uint)width,
                        (uint)height,
                        PixelFormat.Rgba,
                        PixelType.UnsignedByte,
                        p
                    );
                else
                    gl.TexImage2D(
                        TextureTarget.Texture2D,
                        0,
                        InternalFormat.Rgba8,
                        (uint)width,
                        (uint)height,
                        0,
                        PixelFormat.Rgba,
                        PixelType.UnsignedByte,
                        p
                    );
            (Width, Height) = (width, height);
            if (texture.HasMipmaps)
                gl.GenerateMipmap(TextureTarget.Texture2D);
        }
        if (SettingsVersion == texture.SettingsVersion)
            return;
        SettingsVersion = texture.SettingsVersion;
        var wrap = (int)(texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(
            TextureTarget.Texture2D,
            TextureParameterName.TextureMinFilter,
            (int)(texture.HasMipmaps ? GLEnum.LinearMipmapLinear : GLEnum.Linear)
        );
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        var sharpness = Math.Min(texture.Anisotropy, Quality.Settings.Anisotropy);
        if (texture.HasMipmaps && device.HasAnisotropy)
            gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)0x84FE, (float)sharpness);
    }

    /// <summary>Brings over what has changed of a texture that changes a little at a time.</summary>
    public unsafe void UpdateRows(Texture texture)
    {
        var (from, to) = texture.ChangedRows;
        texture.ChangedRows = default;
        device.Bind(0, this);
        fixed (byte* p = &texture.Rgba[from * texture.Width * 4])
            device.Gl.TexSubImage2D(
                TextureTarget.Texture2D,
                0,
                0,
                from,
                (uint)texture.Width,
                (uint)(to - from),
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                p
            );
    }

    private static (int, int, byte[]) Halve(int width, int height, byte[] pixels)
    {
        int w = Math.Max(1, width / 2),
            h = Math.Max(1, height / 2);
        var half = new byte[w * h * 4];
        for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++)
        for (int c = 0; c < 4; c++)
        {
            int x1 = Math.Min(x * 2 + 1, width - 1),
                y1 = Math.Min(y * 2 + 1, height - 1);
            half[(y * w + x) * 4 + c] = (byte)(
                (
                    pixels[(y * 2 * width + x * 2) * 4 + c]
                    + pixels[(y * 2 * width + x1) * 4 + c]
                    + pixels[(y1 * width + x * 2) * 4 + c]
                    + pixels[(y1 * width + x1) * 4 + c]
                    + 2
                ) / 4
            );
        }
        return (w, h, half);
    }
}
