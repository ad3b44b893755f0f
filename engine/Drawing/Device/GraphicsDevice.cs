using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Silk.NET.OpenGL;
using PixelFormat = Silk.NET.OpenGL.PixelFormat;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// The graphics device of the process. It belongs to the thread that has opened it: either that of the client with a window, or its own
/// thread with a hidden window, which draws pictures for any client.
/// </summary>
internal sealed class GraphicsDevice
{
    /// <summary>The names of all textures in shaders, with their texture units.</summary>
    public static readonly (string Name, int Unit)[] Samplers =
    [
        ("surface", 0),
        ("pattern", 1),
        ("lightMap", 1),
        ("bloom", 1),
        ("frost", 1),
        ("movingMap", 2),
        ("stillMap", 3),
        ("dome", 4),
    ];

    private const string NoOpenGl = "The game needs OpenGL 3.3. Try a newer driver for your graphics card.";

    [PerProcess]
    private static readonly Only _only = new();
    private static readonly int _parameterId = Shader.Id(Shader.Parameter);

    public readonly GL Gl;
    public readonly Programs Programs;
    public readonly ConcurrentQueue<GpuHandle> ToDelete = [];

    /// <summary>There is no graphics card, so drawing is slow.</summary>
    public readonly bool IsSoftware;
    public readonly bool HasAnisotropy;
    public readonly int MaxSamples;

    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly BlockingCollection<Action> _work = [];
    private readonly uint _frameValues;
    private readonly uint _noArray;
    private readonly uint[] _bound = new uint[5];
    private uint _boundArray,
        _program;
    private int _unit = -1;
    private byte[] _staging = [];

    private GraphicsDevice()
    {
        Gl = GlLibrary.Load();
        Programs = new(this);
        var name = Gl.GetStringS(StringName.Renderer) ?? "";
        IsSoftware = new[] { "llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render" }.Any(name.Contains);
        if (IsSoftware)
            SoftwareMemory.Keep();
        MaxSamples = Gl.GetInteger((GetPName)0x8D57);
        HasAnisotropy = HasExtension("GL_EXT_texture_filter_anisotropic") || HasExtension("GL_ARB_texture_filter_anisotropic");
        _frameValues = Gl.GenBuffer();
        _noArray = Gl.GenVertexArray();
        Gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _frameValues);
        Gl.FrontFace(FrontFaceDirection.CW);
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    private bool HasExtension(string name)
    {
        for (uint i = 0; i < (uint)Gl.GetInteger(GetPName.NumExtensions); i++)
            if (Gl.GetStringS(StringName.Extensions, i) == name)
                return true;
        return false;
    }

    /// <summary>The open device, or a hidden one. Null without graphics.</summary>
    public static GraphicsDevice? Any
    {
        get
        {
            lock (_only)
            {
                if (_only.Device != null || _only.HasFailed)
                    return _only.Device;
                var opened = new TaskCompletionSource<GraphicsDevice?>();
                new Thread(() => ServeHidden(opened)) { IsBackground = true, Name = "Graphics" }.UnsafeStart();
                _only.Device = opened.Task.Result;
                _only.HasFailed = _only.Device == null;
                return _only.Device;
            }
        }
    }

    /// <summary>Opens the window on the current thread.</summary>
    public static GraphicsDevice OpenWindow(string title, int width, int height)
    {
        lock (_only)
        {
            if (_only.Device != null)
                throw new InvalidOperationException("A process can have one window, and this one has it already.");
            if (LinuxScreen.Problem is { } problem)
                throw new NoWindowException(problem);
            return _only.Device =
                Open(title, width, height, ConfigFlags.ResizableWindow | (OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0))
                ?? throw new NoWindowException(NoOpenGl);
        }
    }

    private static GraphicsDevice? Open(string title, int width, int height, ConfigFlags flags)
    {
        if (LinuxScreen.Problem != null)
            return null;
        // Laptops with two graphics chips use the fast one if this library is loaded.
        if (OperatingSystem.IsWindows())
            NativeLibrary.TryLoad("nvapi64.dll", out _);
        unsafe
        {
            Raylib.SetTraceLogCallback(&EndWithoutWindow);
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.SetExitKey(KeyboardKey.Null);
        return Raylib.IsWindowReady() ? new() : null;
    }

    /// <summary>Without a window, the library would crash after this message. The exception ends the program first.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void EndWithoutWindow(int level, sbyte* format, sbyte* arguments)
    {
        const int noDriver = 65542,
            noSuchVersion = 65543,
            noSuchFormat = 65545;
        if (
            new string(format).StartsWith("GLFW: Error: %i", StringComparison.Ordinal)
            && FirstOf(arguments) is noDriver or noSuchVersion or noSuchFormat
        )
            throw new NoWindowException(NoOpenGl);
    }

    /// <summary>Reads the first argument of a C function that takes any number of them.</summary>
    private static unsafe int FirstOf(sbyte* arguments)
    {
        // Windows and Macs with ARM pass the arguments themselves. The others pass a table: an offset, and at byte 16 where it counts from.
        var isPlain = OperatingSystem.IsWindows() || RuntimeInformation.ProcessArchitecture == Architecture.Arm64;
        return isPlain ? *(int*)arguments : *(int*)(*(byte**)(arguments + 16) + *(uint*)arguments);
    }

    private static void ServeHidden(TaskCompletionSource<GraphicsDevice?> opened)
    {
        GraphicsDevice? device = null;
        try
        {
            if (!OperatingSystem.IsMacOS())
                device = Open("Pictures", 64, 64, ConfigFlags.HiddenWindow);
            else if (MacPictures.Open())
                device = new();
        }
        catch (Exception failure)
        {
            EngineLog.Warning($"No pictures can be drawn here: {failure.Message}");
        }
        opened.SetResult(device);
        if (device != null)
            foreach (var work in device._work.GetConsumingEnumerable())
                work();
    }

    /// <summary>Runs an action on the device's thread and waits for it.</summary>
    public void Run(Action work)
    {
        if (Environment.CurrentManagedThreadId == _thread)
        {
            work();
            return;
        }
        var done = new TaskCompletionSource();
        _work.Add(() =>
        {
            try
            {
                work();
                done.SetResult();
            }
            catch (Exception failure)
            {
                done.SetException(failure);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }

    public bool IsMine => Environment.CurrentManagedThreadId == _thread;

    /// <summary>Called between two frames: draws pictures for other clients, and deletes unused objects.</summary>
    public void Serve()
    {
        while (_work.TryTake(out var work))
            work();
        Sweep();
    }

    public void Sweep()
    {
        while (ToDelete.TryDequeue(out var handle))
            handle.Delete();
        // The driver reuses the ids of deleted objects.
        Forget();
    }

    /// <summary>Resets the cached state, because other code may have changed it.</summary>
    public void Forget()
    {
        Array.Clear(_bound);
        _boundArray = _program = 0;
        _unit = -1;
    }

    public void Use(GlProgram program)
    {
        if (_program == program.Id)
            return;
        _program = program.Id;
        Gl.UseProgram(program.Id);
    }

    public void Bind(int unit, GpuTexture texture)
    {
        if (_unit != unit)
            Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _unit = unit;
        if (_bound[unit] == texture.Id)
            return;
        _bound[unit] = texture.Id;
        Gl.BindTexture(TextureTarget.Texture2D, texture.Id);
    }

    /// <summary>Uploads the texture first if it has changed.</summary>
    public void Bind(int unit, Texture texture)
    {
        if (texture is RenderTarget target)
        {
            Bind(unit, Of(target).Color);
            return;
        }
        if (texture.Gpu is not { IsFreed: false } gpu)
            texture.Gpu = gpu = new(this);
        gpu.Update(texture, unit);
        Bind(unit, gpu);
    }

    public GpuTarget Of(RenderTarget target) =>
        target.GpuTarget is { IsFreed: false } there ? there : target.GpuTarget = new(this, target.Width, target.Height, target.HasDepth);

    public void BindArray(uint array)
    {
        if (_boundArray == array)
            return;
        _boundArray = array;
        Gl.BindVertexArray(array);
    }

    public void Bind(Mesh mesh)
    {
        if (mesh.Gpu is not { IsFreed: false })
            mesh.Gpu = new(this);
        mesh.Gpu.Bind(mesh);
    }

    public void DrawInto(uint frame, int width, int height)
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>Draws triangles of the bound mesh.</summary>
    /// <param name="first">The number of the first vertex index.</param>
    /// <param name="count">The number of vertex indices.</param>
    public unsafe void DrawTriangles(int first, int count) =>
        Gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)));

    /// <summary>Runs the current shader for every pixel.</summary>
    public void Cover()
    {
        BindArray(_noArray);
        Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public void SetFrame(in FrameValues values)
    {
        Gl.BindBuffer(BufferTargetARB.UniformBuffer, _frameValues);
        Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)Unsafe.SizeOf<FrameValues>(), in values, BufferUsageARB.StreamDraw);
    }

    /// <summary>A temporary buffer for data that is sent to the graphics card. Valid until the next call.</summary>
    public Span<T> Staging<T>(int count)
        where T : unmanaged
    {
        var bytes = count * Unsafe.SizeOf<T>();
        if (_staging.Length < bytes)
            _staging = new byte[Math.Max(bytes, _staging.Length * 2)];
        return MemoryMarshal.Cast<byte, T>(_staging.AsSpan(0, bytes));
    }

    /// <summary>Draws a texture to a target, optionally with a pass of a material.</summary>
    public void Stretch(Texture source, RenderTarget into, Material? material, int pass)
    {
        if (!IsMine)
            return;
        var isBlur = material?.Shader == Shader.Blur && pass > 0;
        var step = material?.GetVector(_parameterId).X ?? 0;
        var isUpwards = pass % 2 == 1;
        var target = Of(into);
        target.Begin();
        Gl.Disable(EnableCap.DepthTest);
        Gl.Disable(EnableCap.Blend);
        Gl.Disable(EnableCap.CullFace);
        var program = Programs.Get(ShaderFile.Picture, isBlur ? Variant.Blur : Variant.None);
        Use(program);
        Bind(0, source);
        program.Set(Uniform.Amount, isUpwards ? new Vector4(0, step / source.Height, 0, 0) : new Vector4(step / source.Width, 0, 0, 0));
        Cover();
        target.Resolve();
    }

    public void Read(RenderTarget from, Texture into)
    {
        if (!IsMine)
            return;
        int width = Math.Min(from.Width, into.Width),
            height = Math.Min(from.Height, into.Height);
        var pixels = new byte[width * height * 4];
        ReadPixels(Of(from).ReadFrame, width, height, pixels);
        for (int y = 0; y < height; y++)
            pixels.AsSpan(y * width * 4, width * 4).CopyTo(into.Rgba.AsSpan(y * into.Width * 4));
    }

    /// <summary>Creates the indices of two triangles for each quad.</summary>
    /// <returns>Returns the number of vertices with indices.</returns>
    public int FillQuadIndices(uint buffer, int corners)
    {
        var indices = Staging<int>(corners / 4 * 6);
        ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < indices.Length; i++)
            indices[i] = i / 6 * 4 + quad[i % 6];
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);
        Gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        return corners;
    }

    /// <summary>Reads the pixels of the last picture, the bottom row first.</summary>
    public unsafe void ReadPixels(uint frame, int width, int height, byte[] into)
    {
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        fixed (byte* p = into)
            Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
    }

    private sealed class Only
    {
        public GraphicsDevice? Device;
        public bool HasFailed;
    }
}
