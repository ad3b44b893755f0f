/*
 * Collects textured quads on the CPU and draws them from one vertex buffer. Begin empties the
 * batch and stores the axes of a camera, so the quads fit only that camera. Use must come before
 * the first shape, because it opens the run that Draw later submits; corners added before any run
 * are not drawn. Each shape appends four corners through Next, and Draw uploads them and makes one
 * draw call per run that has corners. The OpenGL objects are created at the first Draw that has
 * something to show.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Flat images in the scene for particles, trails, flares and lines. They are created for each camera.</summary>
internal sealed class BillboardBatch(GraphicsDevice device)
{
    /// <summary>
    /// The order and sizes of the fields must match the byte offsets 0, 12 and 20 in Create.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Corner
    {
        public Vector3 At;
        public Vector2 Uv;
        public uint Color;
    }

    /// <summary>
    /// First counts corners, not quads. A run has no end of its own: it reaches to the start of the
    /// next run or to the last corner.
    /// </summary>
    private readonly record struct Run(Texture Texture, float Glow, Vector4 Tinge, int First);

    private readonly List<Run> _runs = [];
    private Corner[] _corners = new Corner[1024];
    private int _count;
    private uint _array,
        _buffer,
        _indices;
    /// <summary>
    /// Compared with the number of corners to see if the index buffer must be filled again.
    /// </summary>
    private int _indexed;
    private Vector3 _eye,
        _right,
        _up;

    /// <summary>The position of the camera.</summary>
    public Vector3 Eye => _eye;

    public void Begin(Transform eye)
    {
        (_eye, _right, _up) = (eye.Position, eye.Right, eye.Up);
        _runs.Clear();
        _count = 0;
    }

    /// <summary>For the following calls. Null for a soft glow.</summary>
    public void Use(Material? material)
    {
        // A material without a living texture gets the soft glow too, but keeps its own colour and
        // glow.
        var texture = material?.MainTexture.IfAlive() ?? ParticleShapes.Glow;
        var color = material?.Color ?? Color.White;
        var glow = material?.Glow ?? 1;
        Use(texture, glow, new(color.R, color.G, color.B, color.A));
    }

    public void Use(Texture texture, float glow, Vector4 tinge)
    {
        // Opens a run only if something differs from the last one, so equal calls in a row share a
        // draw call. Runs are not sorted, so images are drawn in the order in which they were
        // added.
        if (_runs.Count == 0 || _runs[^1] is var last && (last.Texture != texture || last.Glow != glow || last.Tinge != tinge))
            _runs.Add(new(texture, glow, tinge, _count));
    }

    /// <summary>Adds an image that faces the camera. The rotation is in degrees.</summary>
    public void Facing(Vector3 at, float half, float turn, Color color)
    {
        // Draws the image closer and smaller, which looks the same but avoids a visible intersection with floors and walls.
        var way = at - _eye;
        // Position and size shrink by the same factor, so the angle seen by the camera stays
        // equal. With a distance of 10 and a half size of 1 the factor is 0.9: the image moves to
        // 9 and gets a half size of 0.9. The limit of 0.8 keeps at least a fifth of the distance,
        // and 1e-4 prevents a division by zero at the camera.
        var nearer = 1 - MathF.Min(0.8f, half / MathF.Max(way.Length(), 1e-4f));
        (at, half) = (_eye + way * nearer, half * nearer);
        var (sin, cos) = MathF.SinCos(turn * Maths.DegToRad);
        // Both axes turn together and stay perpendicular. At 90 degrees x becomes up and y becomes
        // left, so the image turns counterclockwise for the viewer.
        Add(at, (_right * cos + _up * sin) * half, (_up * cos - _right * sin) * half, color);
    }

    /// <summary>The normal is the forward direction of the rotation.</summary>
    public void Flat(Vector3 at, Quaternion rotation, float half, Color color) =>
        Add(at, Vector3.Transform(Vector3.UnitX, rotation) * half, Vector3.Transform(Vector3.UnitY, rotation) * half, color);

    /// <summary>Adds a line that faces the camera with its wide side.</summary>
    public void Streak(Vector3 from, Vector3 to, float half, Color color)
    {
        var middle = (from + to) / 2;
        // The y axis is half of the line, so the image reaches exactly from one end to the other,
        // and V runs from 0 at the start to 1 at the end.
        Add(middle, Aside(from, to) * half, (to - from) / 2, color);
    }

    /// <summary>Adds a part of a trail, without fading at the ends.</summary>
    public void Band(Vector3 from, Vector3 to, float half, Color color)
    {
        var side = Aside(from, to) * half;
        var corners = Next(color);
        // V stays at 0.5, so only the middle row of the texture is used and parts of a trail join
        // without gaps in brightness.
        Set(corners, 0, from - side, new(0, 0.5f));
        Set(corners, 1, from + side, new(1, 0.5f));
        Set(corners, 2, to + side, new(1, 0.5f));
        Set(corners, 3, to - side, new(0, 0.5f));
    }

    private Vector3 Aside(Vector3 from, Vector3 to)
    {
        // The cross product is perpendicular to the line and to the view. It vanishes if the line
        // has no length or points at the camera; normalizing it would then give invalid numbers,
        // so the right axis is used.
        var side = Vector3.Cross(to - from, _eye - from);
        return side.LengthSquared() < 1e-12f ? _right : Vector3.Normalize(side);
    }

    private void Add(Vector3 at, Vector3 x, Vector3 y, Color color)
    {
        var corners = Next(color);
        Set(corners, 0, at - x - y, new(0, 0));
        Set(corners, 1, at + x - y, new(1, 0));
        Set(corners, 2, at + x + y, new(1, 1));
        Set(corners, 3, at - x + y, new(0, 1));
    }

    private static void Set(Span<Corner> corners, int i, Vector3 at, Vector2 uv) => (corners[i].At, corners[i].Uv) = (at, uv);

    /// <summary>
    /// Reserves four corners and sets their colour; the caller must set position and UV, which may
    /// still hold values of an earlier frame. Fill the span before the next call, because growing
    /// replaces the array and later writes to an old span would be lost.
    /// </summary>
    private Span<Corner> Next(Color color)
    {
        if (_count + 4 > _corners.Length)
            Array.Resize(ref _corners, _corners.Length * 2);
        var corners = _corners.AsSpan(_count, 4);
        _count += 4;
        var packed = MeshBuilder.Pack(new(color.R, color.G, color.B, color.A));
        foreach (ref var corner in corners)
            corner.Color = packed;
        return corners;
    }

    public unsafe void Draw(GlProgram program)
    {
        if (_count == 0)
            return;
        var gl = device.Gl;
        if (_array == 0)
            Create();
        device.BindArray(_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _corners.AsSpan(0, _count), BufferUsageARB.StreamDraw);
        // Asks for indices for the whole capacity, not just the corners in use, so a few more
        // quads in the next frame need no new indices.
        if (_indexed < _count)
            _indexed = device.FillQuadIndices(_indices, _corners.Length);
        device.Use(program);
        program.Set(Uniform.Place, FrameDrawer.Nowhere);
        for (int i = 0; i < _runs.Count; i++)
        {
            var run = _runs[i];
            // An empty run appears when Use is called twice with different values and no shape
            // between them.
            var end = i + 1 < _runs.Count ? _runs[i + 1].First : _count;
            if (end == run.First)
                continue;
            device.Bind(0, run.Texture);
            program.Set(Uniform.Glow, run.Glow);
            program.Set(Uniform.Tinge, run.Tinge);
            // Four corners become six indices of four bytes. A run from corner 8 to 12 draws 6
            // indices, starting at byte 8 / 4 * 6 * 4 = 48.
            gl.DrawElements(
                PrimitiveType.Triangles,
                (uint)(end - run.First) / 4 * 6,
                DrawElementsType.UnsignedInt,
                (void*)(run.First / 4 * 6 * sizeof(int))
            );
        }
    }

    private unsafe void Create()
    {
        var gl = device.Gl;
        _array = gl.GenVertexArray();
        _buffer = gl.GenBuffer();
        _indices = gl.GenBuffer();
        device.BindArray(_array);
        // The vertex array remembers its index buffer, so it must be bound first. Draw then only
        // needs to bind the array.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        var stride = (uint)Unsafe.SizeOf<Corner>();
        foreach (var at in (uint[])[0, 2, 4])
            gl.EnableVertexAttribArray(at);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, stride, (void*)12);
        // The four bytes of the colour reach the shader as values from 0 to 1.
        gl.VertexAttribPointer(4, 4, VertexAttribPointerType.UnsignedByte, true, stride, (void*)20);
    }
}
