namespace Korvanth.Workshop.Items;

/// <summary>
/// Converts texture coordinates (from 0 to 1 along the weapon and down) to pattern units of about a hand's width. So a pattern has the same
/// size on all weapons, and large ones show more of it.
/// </summary>
public readonly record struct SkinFrame(float Units, Vector2 Start, float Length)
{
    public const float Aspect = 0.36f;

    /// <summary>In metres. On shorter items, the pattern shrinks with the item.</summary>
    private const float Shortest = 0.30f;

    public Vector2 Place(Vector2 uv) => new Vector2(uv.X, uv.Y * Aspect) * Units - Start;

    /// <summary>
    /// Texture coordinates on a glove. Both parameters are in metres: from the wrist to the fingertips, and across the hand.
    /// </summary>
    public static Vector2 OnGlove(float along, float across) => new Vector2(along + 0.06f, across / Aspect) / 0.3f;

    public static SkinFrame Of(Solid solid)
    {
        Vector2 low = new(1e9f),
            high = -low;
        float back = 1e9f,
            front = -1e9f;
        foreach (var i in solid.Indices)
        {
            var v = solid.Vertices[i];
            (back, front) = (MathF.Min(back, v.Position.Z), MathF.Max(front, v.Position.Z));
            var isPainted = v.Light.Y >= 0.5f;
            if (isPainted)
                (low, high) = (Vector2.Min(low, v.LightUv), Vector2.Max(high, v.LightUv));
        }
        if (low.X > high.X)
            return new(1, default, 1);
        var length = MathF.Max(front - back, Shortest);
        var units = length / (0.088f * MathF.Pow(length / 1.05f, 0.42f));
        return new(units, new Vector2(low.X, low.Y * Aspect) * units, (high.X - low.X) * units);
    }
}
