namespace Korvanth.Engine.Geometry;

/// <summary>A vertex of a solid with its colour, material, light and bones.</summary>
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv; // metres
    public Vector2 LightUv; // metres inside the chart until the charts are packed
    public Vector3 Tint; // linear colour
    public float Gloss; // 0 matt .. 1 polished
    public Vector4 Light; // level: baked light (sqrt of rgb / 2, sun); objects: occlusion, pattern mask, glow, free
    public int Chart; // -1: lit per vertex
    public byte Bone0;
    public byte Bone1;
    public float Weight1; // share of Bone1
    public Vector3 ToCorner; // the way to the sharp corner that a bevel cut off
}
