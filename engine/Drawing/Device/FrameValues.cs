using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>What is the same for everything that a camera draws; laid out as <c>common.glsl</c> reads it.</summary>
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
