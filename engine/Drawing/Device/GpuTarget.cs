/*
 * Creates a picture or a shadow map on the graphics card that can be drawn into and then read as a
 * texture. Without multisampling, draw calls write straight into Color. With it, they go to a
 * second framebuffer, and Resolve must copy the result before Color is read. The order is thus
 * Begin, draw, Resolve, read. The size is fixed, so another size needs a new target.
 */
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>A render target with a texture, and optionally a depth buffer and multisampling.</summary>
internal sealed class GpuTarget : GpuHandle
{
    private readonly GraphicsDevice _device;
    private readonly uint _frame,
        _depth,
        _samplesFrame,
        _samplesColor;

    public readonly GpuTexture Color;
    public readonly int Width;
    public readonly int Height;
    public readonly int Samples;

    public GpuTarget(GraphicsDevice device, int width, int height, bool hasDepth, int samples = 0)
        : base(device.ToDelete)
    {
        (_device, Width, Height, Samples) = (device, width, height, samples);
        var gl = device.Gl;
        Color = new(device) { Width = width, Height = height };
        // Allocate works on the texture that is bound, so Color has to be bound first.
        device.Bind(0, Color);
        Allocate(InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte, GLEnum.Linear);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D,
            Color.Id,
            0
        );
        if (samples > 0)
        {
            // This framebuffer stays bound, so the depth buffer below is attached to it and not to
            // _frame, which only receives the finished colours.
            _samplesFrame = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _samplesFrame);
            _samplesColor = Buffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
        if (hasDepth)
            _depth = Buffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        Check();
    }

    /// <summary>A shadow map, which only contains depth.</summary>
    public GpuTarget(GraphicsDevice device, int size)
        : base(device.ToDelete)
    {
        (_device, Width, Height) = (device, size, size);
        var gl = device.Gl;
        // Color holds depth here. Samples stays 0, so Begin draws into _frame and Resolve has
        // nothing to do.
        Color = new(device) { Width = size, Height = size };
        device.Bind(0, Color);
        Allocate(InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt, GLEnum.Linear);
        // Everything outside of the shadow map is lit.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToBorder);
        // The wrap modes replace the ClampToEdge that Allocate has set, so they must come after
        // it.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
        // Sampling now gives the result of a comparison with the stored depth, not the depth
        // itself. The border's 1 is the greatest depth, so the default comparison, less or equal,
        // passes there.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Color.Id, 0);
        // There is no colour attachment. Without this call and the next, the framebuffer can count
        // as incomplete, and Check would throw.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        Check();
    }

    private unsafe void Allocate(InternalFormat format, PixelFormat pixels, PixelType type, GLEnum filter)
    {
        var gl = _device.Gl;
        // The null pointer reserves memory without filling it. Only level 0 exists, so the filter
        // must not be one that needs mipmaps.
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, pixels, type, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
    }

    private uint Buffer(InternalFormat format, FramebufferAttachment to)
    {
        var gl = _device.Gl;
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        // With 0 samples this is an ordinary buffer. Colour and depth share one count, because a
        // framebuffer with mixed counts is incomplete.
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, to, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    private void Check()
    {
        // Looks at the framebuffer bound last, which in both constructors is the one that draw
        // calls use.
        var state = _device.Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (state != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"A picture of {Width} x {Height} with {Samples} samples cannot be drawn into: {state}.");
    }

    /// <summary>Following draw calls use this target.</summary>
    public void Begin() => _device.DrawInto(DrawFrame, Width, Height);

    /// <summary>Resolves the multisampling, so that <see cref="Color"/> contains the picture.</summary>
    public void Resolve()
    {
        if (_samplesFrame == 0)
            return;
        var gl = _device.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _samplesFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        // Both rectangles have the same size, as this call cannot scale while it resolves samples.
        // Only colour is copied; the depth stays behind.
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public uint DrawFrame => _samplesFrame != 0 ? _samplesFrame : _frame;

    /// <summary>For reading, after <see cref="Resolve"/>.</summary>
    public uint ReadFrame => _frame;

    public override void Delete()
    {
        var gl = _device.Gl;
        Color.Free();
        gl.DeleteFramebuffer(_frame);
        // Is 0 for a shadow map, whose depth is in Color, and for a target made without depth.
        if (_depth != 0)
            gl.DeleteRenderbuffer(_depth);
        if (_samplesFrame == 0)
            return;
        gl.DeleteFramebuffer(_samplesFrame);
        gl.DeleteRenderbuffer(_samplesColor);
    }
}
