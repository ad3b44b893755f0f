using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>Graphics without a window on macOS, where only the first thread can open a window.</summary>
internal static partial class MacPictures
{
    private const string OpenGl = "/System/Library/Frameworks/OpenGL.framework/OpenGL";

    private const int Profile = 99,
        CoreProfile = 0x3200,
        ColorSize = 8;

    /// <summary>Prepares this thread for drawing to textures.</summary>
    public static bool Open() =>
        ChoosePixelFormat([Profile, CoreProfile, ColorSize, 24, 0], out var format, out _) == 0
        && CreateContext(format, 0, out var context) == 0
        && SetCurrentContext(context) == 0;

    [LibraryImport(OpenGl, EntryPoint = "CGLChoosePixelFormat")]
    private static partial int ChoosePixelFormat(int[] attributes, out nint format, out int count);

    [LibraryImport(OpenGl, EntryPoint = "CGLCreateContext")]
    private static partial int CreateContext(nint format, nint share, out nint context);

    [LibraryImport(OpenGl, EntryPoint = "CGLSetCurrentContext")]
    private static partial int SetCurrentContext(nint context);
}
