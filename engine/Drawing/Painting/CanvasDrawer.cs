/*
 * Turns canvases into quads and draws them, either flat over the picture or placed in the scene.
 * For the screen, Collect fills the batch for a range of orders and Draw submits it; DrawWorld
 * does both in one call. Both ways end in Submit, which uploads the corners and draws each run
 * with the program for its look.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Draws the batches of canvases. A whole screen usually needs a single draw call.</summary>
internal sealed class CanvasDrawer(DrawnWorld world, GraphicsDevice device)
{
    /// <summary>
    /// Shared by both ways of drawing. DrawWorld clears it, so it must not be called between
    /// Collect and the matching Draw.
    /// </summary>
    private readonly QuadBatch _batch = new();
    private readonly GL _gl = device.Gl;
    private uint _array,
        _buffer,
        _indices;
    private int _indexed;

    /// <summary>Collects the canvases within a range of orders.</summary>
    /// <returns>Returns true if one of them needs the blurred scene.</returns>
    public bool Collect(int above, int upTo)
    {
        // If the atlas becomes full and is cleared, everything must be collected again.
        for (int i = 0; i < 2; i++)
        {
            // A changed generation after filling means that quads added earlier may refer to
            // places in the atlas that no longer hold their pictures. The second attempt is the
            // last, so a frame cannot loop forever.
            var generation = PictureAtlas.Current.Generation;
            _batch.Clear();
            world.Canvases?.Fill(_batch, above, upTo);
            if (generation == PictureAtlas.Current.Generation)
                break;
        }
        return _batch.HasGlass;
    }

    /// <summary>Draws the collected canvases to a picture of this size.</summary>
    public void Draw(int width, int height, GpuTexture? frost)
    {
        if (_batch.Count == 0)
            return;
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
        _gl.Enable(EnableCap.Blend);
        // Alpha has its own factors, so coverage adds up: 0.5 over 0.5 gives 0.75. With the
        // factors of the colour it would stay at 0.5.
        _gl.BlendFuncSeparate(
            BlendingFactor.SrcAlpha,
            BlendingFactor.OneMinusSrcAlpha,
            BlendingFactor.One,
            BlendingFactor.OneMinusSrcAlpha
        );
        // Maps canvas units to clip space: with a width of 1920, x = 0 becomes -1 and x = 1920
        // becomes 1. It uses the virtual screen, not the size of the target.
        var pixels = Matrix4x4.CreateScale(2f / Screen.Width, 2f / Screen.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        Submit(pixels, width, height, frost);
        _gl.Disable(EnableCap.Blend);
    }

    /// <summary>Draws the canvases in the scene.</summary>
    public void DrawWorld(Camera camera, in Matrix4x4 viewProjection)
    {
        if (world.Canvases == null)
            return;
        _batch.Clear();
        world.Canvases.FillWorld(_batch, camera);
        // Sets no blending or depth state, so the state of the caller applies.
        if (_batch.Count > 0)
            Submit(viewProjection, 1, 1, null);
    }

    private unsafe void Submit(in Matrix4x4 matrix, int width, int height, GpuTexture? frost)
    {
        if (_array == 0)
            Create();
        device.BindArray(_array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        _gl.BufferData<QuadBatch.Corner>(BufferTargetARB.ArrayBuffer, _batch.Corners.AsSpan(0, _batch.Count), BufferUsageARB.StreamDraw);
        // Indices cover the whole capacity of the batch, so they are not filled again for each
        // small increase.
        if (_indexed < _batch.Count)
            _indexed = device.FillQuadIndices(_indices, _batch.Corners.Length);
        if (frost != null)
            device.Bind(1, frost);
        foreach (var run in _batch.Runs)
        {
            var program = device.Programs.Get(
                ShaderFile.Canvas,
                run.Look switch
                {
                    QuadBatch.Look.Plain => Variant.Plain,
                    QuadBatch.Look.Glass => Variant.Glass,
                    _ => Variant.None,
                }
            );
            device.Use(program);
            program.Set(Uniform.Texel, new Vector2(1f / width, 1f / height));
            // The place of the run is applied first, then the matrix for the whole canvas or
            // camera.
            program.Set(Uniform.Canvas, run.Place is { } place ? place * matrix : matrix);
            // Only the common look binds a picture here. Without a living texture of its own, a
            // run reads from the atlas.
            if (run.Look == QuadBatch.Look.Common)
                device.Bind(0, run.Texture.IfAlive() ?? PictureAtlas.Current.Texture);
            // First and Count are quads here: a run that starts at quad 3 begins at byte 3 * 6 * 4
            // = 72.
            _gl.DrawElements(
                PrimitiveType.Triangles,
                (uint)run.Count * 6,
                DrawElementsType.UnsignedInt,
                (void*)(run.First * 6 * sizeof(int))
            );
        }
    }

    private unsafe void Create()
    {
        _array = _gl.GenVertexArray();
        _buffer = _gl.GenBuffer();
        _indices = _gl.GenBuffer();
        device.BindArray(_array);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        var offset = 0;
        // The number of floats in each of the first six attributes. Together they take 60 bytes,
        // so the colour starts at 60 and the last value at 64. This must match the order of the
        // fields in the corner.
        ReadOnlySpan<int> floats = [2, 2, 2, 4, 4, 1];
        for (int i = 0; i < floats.Length; i++)
        {
            Attribute((uint)i, floats[i], VertexAttribPointerType.Float, false);
            offset += floats[i] * sizeof(float);
        }
        Attribute(6, 4, VertexAttribPointerType.UnsignedByte, true);
        offset += sizeof(uint);
        // This call converts the integer, so the shader receives it as a float.
        Attribute(7, 1, VertexAttribPointerType.UnsignedInt, false);

        // Reads the current offset, so it must be called before the offset moves on.
        void Attribute(uint at, int size, VertexAttribPointerType type, bool normalized)
        {
            _gl.EnableVertexAttribArray(at);
            _gl.VertexAttribPointer(at, size, type, normalized, (uint)Unsafe.SizeOf<QuadBatch.Corner>(), (void*)offset);
        }
    }
}
