using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>The values that all draw calls of a camera share. The layout must match <c>common.glsl</c>.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameValues
{
    public Matrix4x4 ViewProjection;
    public Matrix4x4 MovingShadow;
    public Matrix4x4 StillShadow;
    public Vector4 Eye;
    public Vector4 SunDir;
    public Vector4 SunColor;
    public Vector4 FogColor;
    public Vector4 Fog;
    public Vector4 Rim;
    public Vector4 Grade;
    public Vector4 Screen;
    public Vector4 Texels;
}
