using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Lines in the scene for one frame, for debugging.</summary>
public static class DebugLines
{
    public static void Add(Vector3 a, Vector3 b, Color color) => DrawnWorld.Current.DebugLines.Add((a, b, color));
}
