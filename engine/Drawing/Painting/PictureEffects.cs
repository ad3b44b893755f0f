/*
 * Runs passes of the picture shader from one target to another, and copies targets directly where
 * no shader is needed. Finish, Frost and Soften shrink their source, blur the small picture and
 * use the result; Pass and Run do the drawing for them. The small targets are kept between calls
 * and resized by Fit. All three methods write to _quarter, so its content does not outlast the
 * next call.
 */
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Effects for whole pictures: bloom, colour grading, blur and copies.</summary>
internal sealed class PictureEffects(GraphicsDevice device)
{
    private readonly GL _gl = device.Gl;
    private GpuTarget? _quarter,
        _otherQuarter,
        _eighth,
        _otherEighth;

    /// <summary>Applies bloom and colour grading.</summary>
    public void Finish(GpuTarget from, GpuTarget to)
    {
        Vector2 texel = new(1f / from.Width, 1f / from.Height);
        var small = Fit(ref _quarter, from, 4);
        Pass(Variant.Bright, from.Color, small, new(texel, 0.82f, 0));
        // The texel is one of the full picture, and a pixel of the quarter is four of them wide.
        // The two rounds step 4 and 10 texels, which is 1 and 2.5 small pixels.
        for (int i = 0; i < 2; i++)
            Blur(small, Fit(ref _otherQuarter, from, 4), (1 + i * 1.5f) * 4 * texel);
        // Pass binds its own source to unit 0, so the bloom stays on unit 1 beside it.
        device.Bind(1, small.Color);
        Pass(Variant.Grade | Variant.Bloom, from.Color, to, default);
    }

    /// <summary>Returns a blurred copy for glass panels, in an eighth of the size.</summary>
    public GpuTexture Frost(GpuTarget of)
    {
        Vector2 texel = new(1f / of.Width, 1f / of.Height);
        var soft = Fit(ref _eighth, of, 8);
        Pass(Variant.Blur, Quartered(of, texel).Color, soft, new(0, texel.Y * 4, 0, 0));
        Blur(soft, Fit(ref _otherEighth, of, 8), 8 * texel);
        // The line before has made _otherEighth, so it is not null. The step grows from 1 to 1.5
        // pixels of the small picture.
        Blur(soft, _otherEighth!, 12 * texel);
        // The texture still belongs to this object: the next call draws over it, and a new size
        // frees it.
        return soft.Color;
    }

    /// <summary>Blurs a picture in place.</summary>
    public void Soften(GpuTarget target)
    {
        Vector2 texel = new(1f / target.Width, 1f / target.Height);
        var soft = Quartered(target, texel);
        Blur(soft, Fit(ref _otherQuarter, target, 4), 4 * texel);
        Pass(Variant.None, soft.Color, target, default);
        target.Resolve();
    }

    private GpuTarget Quartered(GpuTarget from, Vector2 texel)
    {
        var small = Fit(ref _quarter, from, 4);
        Pass(Variant.Blur, from.Color, small, new(texel, 0, 0));
        return small;
    }

    private void Blur(GpuTarget picture, GpuTarget between, Vector2 step)
    {
        // Blurs sideways into the second target, then upright back into the first, because a pass
        // cannot read the picture that it writes.
        Pass(Variant.Blur, picture.Color, between, new(step.X, 0, 0, 0));
        Pass(Variant.Blur, between.Color, picture, new(0, step.Y, 0, 0));
    }

    private GpuTarget Fit(ref GpuTarget? target, GpuTarget whole, int part)
    {
        // Rounds down, but keeps at least one pixel: 1366 x 5 with part 8 becomes 170 x 1.
        var (width, height) = (Math.Max(1, whole.Width / part), Math.Max(1, whole.Height / part));
        if (target != null && (target.Width, target.Height) == (width, height))
            return target;
        target?.Free();
        return target = new(device, width, height, false);
    }

    public void Pass(Variant variant, GpuTexture from, GpuTarget to, Vector4 amount)
    {
        to.Begin();
        Run(variant, from, amount);
    }

    private void Run(Variant variant, GpuTexture from, Vector4 amount)
    {
        // These three stay off afterwards. Whoever draws solid objects next must switch on what
        // they need, as SceneDrawer.Clear does.
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.Blend);
        _gl.Disable(EnableCap.CullFace);
        var program = device.Programs.Get(ShaderFile.Picture, variant);
        device.Use(program);
        device.Bind(0, from);
        program.Set(Uniform.Amount, amount);
        device.Cover();
    }

    /// <summary>Draws a transparent picture over another one.</summary>
    public void Cover(GpuTarget from, GpuTarget to)
    {
        to.Begin();
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
        _gl.Enable(EnableCap.Blend);
        // Expects colours that are already multiplied by alpha: 0.3 with alpha 0.5 over 0.8 gives
        // 0.3 + 0.8 * 0.5 = 0.7.
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        var program = device.Programs.Get(ShaderFile.Picture);
        device.Use(program);
        device.Bind(0, from.Color);
        device.Cover();
        _gl.Disable(EnableCap.Blend);
    }

    public void Stretch(GpuTarget from, GpuTarget to) => Copy(from, to.DrawFrame, to.Width, to.Height);

    /// <summary>Draws to the window.</summary>
    public void Show(GpuTarget from, int width, int height)
    {
        // At brightness 1 the shader has nothing to adjust, so a plain copy is enough.
        if (device.IsSoftware && Screen.Brightness == 1)
        {
            Copy(from, 0, width, height);
            return;
        }
        // A copy would fail if the driver forces multisampling for all windows.
        device.DrawInto(0, width, height);
        Run(Variant.Window, from.Color, new(1 / Screen.Brightness, 0, 0, 0));
    }

    /// <summary>Both have the same size.</summary>
    public void CopyWithDepth(GpuTarget from, GpuTarget to)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.DrawFrame);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to.DrawFrame);
        var all = ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;
        // OpenGL rejects a copy that includes depth with any filter but Nearest.
        _gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, to.Width, to.Height, all, BlitFramebufferFilter.Nearest);
    }

    private void Copy(GpuTarget from, uint to, int width, int height)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.ReadFrame);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        var filter = (from.Width, from.Height) == (width, height) ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        _gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, filter);
    }
}
