/*
 * Keeps the buffers of one mesh on the graphics card and brings them up to date when it is drawn.
 * Bind comes first: it creates the buffers on first use, then compares the mesh's two version
 * numbers with those last uploaded, and sends everything or only the marks. Select may follow, to
 * draw from other indices until the next Bind.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// The vertices and triangles of a mesh on the graphics card. The lighting is stored separately, because it may be updated later.
/// </summary>
internal sealed class GpuMesh(GraphicsDevice device) : GpuHandle(device.ToDelete)
{
    [StructLayout(LayoutKind.Sequential)]
    private struct Corner
    {
        /// <summary>
        /// The order and sizes of the fields set the offsets in Create: 0, 12, 16, 24, 32 and 36,
        /// with 40 bytes for a corner. A change here needs the same change there.
        /// </summary>
        public Vector3 Position;
        public uint Normal;
        public Vector2 Uv;
        public Vector2 PatternUv;
        public uint Tint;
        public uint Bones;
    }

    /// <summary>The number of vertices in one upload.</summary>
    private const int Piece = 1 << 15;

    /// <summary>Full texture, no occlusion and no glow.</summary>
    private const uint PlainMark = 0x8000FFFF;

    private uint _array,
        _corners,
        _marks,
        _indices,
        _selected;
    private int _version,
        _marksVersion,
        _mostSelected;
    private bool _isSelection;

    public override void Delete()
    {
        var gl = device.Gl;
        // Names that were not generated are 0, which OpenGL ignores, so a mesh that was never
        // bound or selected needs no check.
        gl.DeleteVertexArray(_array);
        gl.DeleteBuffer(_corners);
        gl.DeleteBuffer(_marks);
        gl.DeleteBuffer(_indices);
        gl.DeleteBuffer(_selected);
    }

    /// <summary>Selects the mesh for drawing, and uploads it if it has changed.</summary>
    public void Bind(Mesh mesh)
    {
        if (_array == 0)
            Create();
        device.BindArray(_array);
        // The vertex array remembers its index buffer, and Select has replaced it. This must
        // happen before Upload, which would otherwise write the triangles into the buffer of the
        // selection.
        if (_isSelection)
            device.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        _isSelection = false;
        if (_version != mesh.Version)
            Upload(mesh);
        if (_marksVersion != mesh.MarksVersion)
            UploadMarks(mesh);
    }

    /// <summary>Until the mesh is bound again, triangles are drawn from these vertex indices.</summary>
    public unsafe void Select(ReadOnlySpan<int> indices)
    {
        var gl = device.Gl;
        if (_selected == 0)
            _selected = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _selected);
        _isSelection = true;
        if (indices.Length > _mostSelected)
        {
            // Twice the need is reserved: 300 indices make room for 600, so a later selection of
            // 500 fits without a new allocation.
            _mostSelected = indices.Length * 2;
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(_mostSelected * sizeof(int)), null, BufferUsageARB.StreamDraw);
        }
        gl.BufferSubData(BufferTargetARB.ElementArrayBuffer, 0, indices);
    }

    private unsafe void Create()
    {
        var gl = device.Gl;
        _array = gl.GenVertexArray();
        _corners = gl.GenBuffer();
        _marks = gl.GenBuffer();
        _indices = gl.GenBuffer();
        device.BindArray(_array);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        // VertexAttribPointer records the buffer bound at that moment. Attributes 0 to 4 and 6
        // thus read the corners, and 5, set after the next binding, reads the marks.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        var stride = (uint)sizeof(Corner);
        Attribute(0, 3, VertexAttribPointerType.Float, false, stride, 0);
        Attribute(1, 4, VertexAttribPointerType.Int2101010Rev, true, stride, 12);
        Attribute(2, 2, VertexAttribPointerType.Float, false, stride, 16);
        Attribute(3, 2, VertexAttribPointerType.Float, false, stride, 24);
        Attribute(4, 4, VertexAttribPointerType.UnsignedByte, true, stride, 32);
        // Not normalized: these bytes reach the shader as 0 to 255, while those of the tint become
        // 0 to 1.
        Attribute(6, 4, VertexAttribPointerType.UnsignedByte, false, stride, 36);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _marks);
        Attribute(5, 4, VertexAttribPointerType.UnsignedByte, true, 4, 0);

        void Attribute(uint at, int size, VertexAttribPointerType type, bool normalized, uint stride, int offset)
        {
            gl.EnableVertexAttribArray(at);
            gl.VertexAttribPointer(at, size, type, normalized, stride, (void*)offset);
        }
    }

    private unsafe void Upload(Mesh mesh)
    {
        var usage = _version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        var gl = device.Gl;
        var count = mesh.Vertices.Length;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(Corner)), null, usage);
        // Upload in pieces through one reused buffer: touching fresh memory costs more than the copy.
        for (var from = 0; from < count; from += Piece)
        {
            var corners = device.Staging<Corner>(Math.Min(Piece, count - from));
            Fill(corners, mesh, from);
            gl.BufferSubData<Corner>(BufferTargetARB.ArrayBuffer, from * sizeof(Corner), corners);
        }
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, usage);
        _version = mesh.Version;
        // Differs from the mesh's number on purpose, so that Bind uploads the marks as well: the
        // number of vertices may have changed.
        _marksVersion = mesh.MarksVersion - 1;
    }

    private static void Fill(Span<Corner> corners, Mesh mesh, int from)
    {
        Vector3[] normals = mesh.Normals;
        Vector2[] uvs = mesh.Uvs,
            patternUvs = mesh.PatternUvs.Length == mesh.Vertices.Length ? mesh.PatternUvs : mesh.Uvs;
        for (int i = from; i < from + corners.Length; i++)
        {
            ref var corner = ref corners[i - from];
            corner.Position = mesh.Vertices[i];
            // Lists that are shorter than the vertices are filled up: normals point up,
            // coordinates and bones are 0, and tints have each byte at 255.
            corner.Normal = i < normals.Length ? PackNormal(normals[i]) : PackNormal(Vector3.UnitY);
            corner.Uv = i < uvs.Length ? uvs[i] : default;
            corner.PatternUv = i < patternUvs.Length ? patternUvs[i] : default;
            corner.Tint = i < mesh.Tints.Length ? mesh.Tints[i] : 0xFFFFFFFF;
            corner.Bones = i < mesh.Bones.Length ? mesh.Bones[i] : 0;
        }
    }

    private void UploadMarks(Mesh mesh)
    {
        var marks = mesh.Marks;
        // Marks that do not fit the vertices are replaced as a whole, in a new array. The mesh
        // keeps its own.
        if (marks.Length != mesh.Vertices.Length)
            Array.Fill(marks = new uint[mesh.Vertices.Length], PlainMark);
        device.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _marks);
        device.Gl.BufferData<uint>(BufferTargetARB.ArrayBuffer, marks, BufferUsageARB.StaticDraw);
        _marksVersion = mesh.MarksVersion;
    }

    private static uint PackNormal(Vector3 n)
    {
        // X takes the lowest ten bits, then Y, then Z, as Int2101010Rev expects; the top two stay
        // 0. The normal (0, 1, 0) becomes 511 << 10 = 523264.
        return Part(n.X) | Part(n.Y) << 10 | Part(n.Z) << 20;

        // The mask keeps the two's complement form of negative values: -1 becomes -511, then 513.
        static uint Part(float v) => (uint)(int)MathF.Round(Math.Clamp(v, -1, 1) * 511) & 1023;
    }
}
