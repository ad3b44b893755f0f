using System.Globalization;

namespace Korvanth.Workshop.Levels;

/// <summary>A rectangle seen from above. X0 is its west side, Z0 its south side, X1 its east side and Z1 its north side.</summary>
public record struct Box2(float X0, float Z0, float X1, float Z1)
{
    public static Box2 Parse(string text) =>
        text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var x0, var z0, var x1, var z1]
            ? new(Number(x0), Number(z0), Number(x1), Number(z1))
            : throw new FormatException("expected west, south, east and north");

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public readonly float Width => X1 - X0;
    public readonly float Depth => Z1 - Z0;
    public readonly Vector2 Centre => new((X0 + X1) / 2, (Z0 + Z1) / 2);

    public readonly bool Holds(float x, float z, float rim = 0) => x >= X0 - rim && x <= X1 + rim && z >= Z0 - rim && z <= Z1 + rim;

    /// <summary>The same rectangle in another frame. The frame may only be rotated by multiples of 90 degrees.</summary>
    public readonly Box2 In(in Matrix4x4 m)
    {
        Vector3 a = new Vector3(X0, 0, Z0).Point(m),
            b = new Vector3(X1, 0, Z1).Point(m);
        static float R(float v) => MathF.Round(v * 1000) / 1000;
        return new(R(Math.Min(a.X, b.X)), R(Math.Min(a.Z, b.Z)), R(Math.Max(a.X, b.X)), R(Math.Max(a.Z, b.Z)));
    }
}
