/*
 * Holds one OpenGL texture and keeps it in step with a Texture. GraphicsDevice.Bind calls Update
 * before it binds an ordinary texture; Update compares version, size limit and sharpness with
 * those of its last run and does only the work that is needed. All OpenGL calls act on the texture
 * bound to the active unit, so each helper binds this one first, and all of it must run on the
 * device's thread. GraphicsDevice.Sweep calls Delete for handles in the ToDelete queue.
 */
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

internal sealed class GpuTexture(GraphicsDevice device) : GpuHandle(device.ToDelete)
{
    public readonly uint Id = device.Gl.GenTexture();
    /// <summary>
    /// The size after reduction by Upload, which can be smaller than that of the Texture.
    /// </summary>
    public int Width;
    public int Height;

    private int _version;
    /// <summary>
    /// Starts at 0, so that the first Update uploads even a texture whose version is 0.
    /// </summary>
    private int _limit;

    /// <summary>-1 until the filters are set.</summary>
    private int _sharpness = -1;

    public override void Delete() => device.Gl.DeleteTexture(Id);

    /// <summary>Uploads changed pixels and applies changed quality settings.</summary>
    /// <param name="unit">Where the texture is needed. Other units keep theirs, because something is about to be drawn with them.</param>
    public void Update(Texture texture, int unit)
    {
        var settings = Quality.Settings;
        // The quality setting reduces the textures of the level, not those of the interface.
        var limit = texture.HasMipmaps && texture.Repeats ? settings.TextureLimit : int.MaxValue;
        // Without a graphics card, anisotropic filtering takes five times as long as everything else.
        var sharpness =
            !texture.HasMipmaps ? 1
            : !device.IsSoftware ? Math.Min(texture.Anisotropy, settings.Anisotropy)
            : settings.HasDetail ? 1
            : 0;
        // A new limit matters only if the old or the new one is below the texture's longer side.
        // With 1024 pixels, going from 512 to 2048 uploads again, but going from 2048 to 4096 does
        // not.
        if (_version != texture.Version || _limit != limit && Math.Max(texture.Width, texture.Height) > Math.Min(_limit, limit))
            Upload(texture, unit, limit);
        // SetFilters still compares with the old _sharpness, so the fields are assigned only after
        // it.
        if (_sharpness != sharpness)
            SetFilters(texture, unit, sharpness);
        // Parts follow the full upload, because that creates the storage they are written into.
        if (texture.NewParts.Count > 0)
            UploadParts(texture, unit);
        (_version, _limit, _sharpness) = (texture.Version, limit, sharpness);
        texture.ReleasePixels();
    }

    private unsafe void Upload(Texture texture, int unit, int limit)
    {
        var gl = device.Gl;
        device.Bind(unit, this);
        var (width, height, pixels) = (texture.Width, texture.Height, texture.Rgba);
        // A limit of 512 turns 2048 x 512 into 1024 x 256 and then 512 x 128. The limit must be at
        // least 1, because Halve never goes below that.
        while (Math.Max(width, height) > limit)
            (width, height, pixels) = Halve(width, height, pixels);
        // Storage of the same size is refilled; any other size gets new storage.
        fixed (byte* p = pixels)
            if ((width, height) == (Width, Height))
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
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
        // The smaller levels are computed from level 0, so they would keep the old picture without
        // this.
        if (texture.HasMipmaps)
            gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    private void SetFilters(Texture texture, int unit, int sharpness)
    {
        var gl = device.Gl;
        device.Bind(unit, this);
        var wrap = (int)(texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(
            TextureTarget.Texture2D,
            TextureParameterName.TextureMinFilter,
            (int)(
                !texture.HasMipmaps ? GLEnum.Linear
                : sharpness > 0 ? GLEnum.LinearMipmapLinear
                : GLEnum.LinearMipmapNearest
            )
        );
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        // The old value counts too: going from 8 to 1 must still be sent, or the texture would
        // stay at 8.
        if (device.HasAnisotropy && (sharpness > 1 || _sharpness > 1))
            gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)0x84FE, (float)sharpness);
    }

    private unsafe void UploadParts(Texture texture, int unit)
    {
        device.Bind(unit, this);
        foreach (var part in texture.NewParts)
            fixed (byte* p = part.Rgba.Span)
                device.Gl.TexSubImage2D(
                    TextureTarget.Texture2D,
                    0,
                    part.X,
                    part.Y,
                    (uint)part.Width,
                    (uint)part.Height,
                    PixelFormat.Rgba,
                    PixelType.UnsignedByte,
                    p
                );
        // Otherwise the next Update would send the same parts again.
        texture.NewParts.Clear();
    }

    /// <summary>
    /// Averages blocks of 2 x 2 pixels, each channel by itself. An odd last row or column is
    /// dropped: width 5 becomes 2, made from columns 0 to 3.
    /// </summary>
    private static (int, int, byte[]) Halve(int width, int height, byte[] pixels)
    {
        int w = Math.Max(1, width / 2),
            h = Math.Max(1, height / 2);
        var half = new byte[w * h * 4];
        for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++)
        for (int c = 0; c < 4; c++)
        {
            // Matters when a side is 1 pixel long: the only row or column is then counted twice
            // instead of reading past the end.
            int x1 = Math.Min(x * 2 + 1, width - 1),
                y1 = Math.Min(y * 2 + 1, height - 1);
            // Adding 2 rounds to the nearest value: a sum of 10 gives 3, and four times 255 still
            // gives 255.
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
