using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Passes over whole pictures: bloom and grading, blur behind panels, copies.</summary>
internal sealed class PictureEffects(GraphicsDevice device)
{
    private readonly GL _gl = device.Gl;
    private GpuTarget? _small,
        _smaller;

    /// <summary>Bloom and grading.</summary>
    public void Finish(GpuTarget from, GpuTarget to)
    {
        Fit(from.Width / 4, from.Height / 4);
        Vector2 texel = new(1f / from.Width, 1f / from.Height);
        Pass(Variant.Bright, from.Color, _small!, new(texel, 0.82f, 0));
        for (int i = 0; i < 2; i++)
            Blur((1 + i * 1.5f) * 4 * texel);
        device.Bind(1, _small!.Color);
        Pass(Variant.Grade | Variant.Bloom, from.Color, to, default);
    }

    /// <summary>A soft copy, for what stands behind glass.</summary>
    public GpuTexture Frost(GpuTarget of, int rounds = 3)
    {
        Fit(of.Width / 4, of.Height / 4);
        Vector2 texel = new(1f / of.Width, 1f / of.Height);
        Pass(Variant.Blur, of.Color, _small!, new(texel, 0, 0));
        for (int i = 1; i <= rounds; i++)
            Blur(i * 4 * texel);
        return _small!.Color;
    }

    /// <summary>Blurs a picture in its place.</summary>
    public void Soften(GpuTarget target)
    {
        var soft = Frost(target, 1);
        Pass(Variant.None, soft, target, default);
        target.Resolve();
    }

    private void Blur(Vector2 step)
    {
        Pass(Variant.Blur, _small!.Color, _smaller!, new(step.X, 0, 0, 0));
        Pass(Variant.Blur, _smaller!.Color, _small!, new(0, step.Y, 0, 0));
    }

    private void Fit(int width, int height)
    {
        if (_small != null && (_small.Width, _small.Height) == (width, height))
            return;
        _small?.Free();
        _smaller?.Free();
        _small = new(device, width, height, false);
        _smaller = new(device, width, height, false);
    }

    public void Pass(Variant variant, GpuTexture from, GpuTarget to, Vector4 amount)
    {
        to.Begin();
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.Blend);
        _gl.Disable(EnableCap.CullFace);
        var program = device.Programs.Get(ShaderFile.Picture, variant);
        device.Use(program);
        device.Bind(0, from);
        program.Set(Uniform.Amount, amount);
        device.Cover();
    }

    /// <summary>Lays a picture with clear parts over another.</summary>
    public void Cover(GpuTarget from, GpuTarget to)
    {
        to.Begin();
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
        _gl.Enable(EnableCap.Blend);
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        var program = device.Programs.Get(ShaderFile.Picture);
        device.Use(program);
        device.Bind(0, from.Color);
        device.Cover();
        _gl.Disable(EnableCap.Blend);
    }

    public void Stretch(GpuTarget from, GpuTarget to) => Copy(from, to.DrawFrame, to.Width, to.Height);

    public void Show(GpuTarget from, int width, int height) => Copy(from, 0, width, height);

    private void Copy(GpuTarget from, uint to, int width, int height)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.ReadFrame);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        var filter = (from.Width, from.Height) == (width, height) ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        _gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, filter);
    }
}
