/*
 * Finds the addresses of OpenGL functions, so that Silk.NET can call the driver. Load builds the
 * GL object around a GlLibrary, whose constructor opens the system's library; each lookup then
 * asks the driver's finder first and the library's exports second.
 */
using System.Runtime.InteropServices;
using Silk.NET.Core.Contexts;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Loads the functions of the graphics driver on each operating system.</summary>
internal sealed unsafe class GlLibrary : INativeContext
{
    private readonly nint _library;
    private readonly delegate* unmanaged<byte*, nint> _find;

    private GlLibrary()
    {
        var (names, finder) =
            OperatingSystem.IsWindows() ? (["opengl32.dll"], "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? (["/System/Library/Frameworks/OpenGL.framework/OpenGL"], "")
            : ((string[])["libGL.so.1", "libGL.so"], "glXGetProcAddressARB");
        foreach (var name in names)
            if (NativeLibrary.TryLoad(name, out _library))
                break;
        if (_library != 0 && NativeLibrary.TryGetExport(_library, finder, out var find))
            _find = (delegate* unmanaged<byte*, nint>)find;
    }

    /// <summary>Uses the current context of this thread.</summary>
    public static GL Load() => new(new GlLibrary());

    public nint GetProcAddress(string name, int? slot = null) =>
        TryGetProcAddress(name, out var address, slot)
            ? address
            : throw new EntryPointNotFoundException($"The graphics driver has no {name}.");

    public bool TryGetProcAddress(string name, out nint address, int? slot = null)
    {
        address = 0;
        if (_find != null)
        {
            var text = Marshal.StringToCoTaskMemUTF8(name);
            address = _find((byte*)text);
            Marshal.FreeCoTaskMem(text);
        }
        // wglGetProcAddress can report failure as 0, 1, 2, 3 or -1, and does not know the
        // functions of OpenGL 1.1, which opengl32.dll exports itself. These values, like a missing
        // finder, lead to the export table.
        return address is not (0 or 1 or 2 or 3 or -1) || NativeLibrary.TryGetExport(_library, name, out address);
    }

    /// <summary>
    /// Addresses already handed out point into the library, so it stays loaded.
    /// </summary>
    public void Dispose() { }
}
