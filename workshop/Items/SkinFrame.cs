namespace Korvanth.Workshop.Items;

/// <summary>
/// How pattern coordinates (0 to 1 along the weapon, and down) become pattern units of about a hand's width: large weapons
/// show more of a pattern, small ones larger pieces of it.
/// </summary>
public readonly record struct SkinFrame(float Units, Vector2 Start, float Length)
{
    public const float Aspect = 0.36f;

    /// <summary>In metres: patterns grow no larger on a thing that is shorter.</summary>
    private const float Shortest = 0.30f;

    public Vector2 Place(Vector2 uv) => new Vector2(uv.X, uv.Y * Aspect) * Units - Start;

    /// <summary>Pattern coordinates on a glove, in metres from the wrist towards the finger tips and across the hand.</summary>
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
