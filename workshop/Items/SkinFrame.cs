namespace Korvanth.Workshop.Items;

/// <summary>
/// How pattern coordinates (0 to 1 along the weapon, and down) become pattern units of about a hand's width: large weapons
/// show more of a pattern, small ones larger pieces of it.
/// </summary>
public readonly record struct SkinFrame(float Units, Vector2 Start, float Length)
{
    public const float Aspect = .36f;

    public Vector2 Place(Vector2 uv) => new Vector2(uv.X, uv.Y * Aspect) * Units - Start;

    public static SkinFrame Of(Solid s)
    {
        Vector2 lo = new(1e9f),
            hi = -lo;
        float z0 = 1e9f,
            z1 = -1e9f;
        foreach (int i in s.Indices)
        {
            var v = s.Vertices[i];
            z0 = MathF.Min(z0, v.Position.Z);
            z1 = MathF.Max(z1, v.Position.Z);
            if (v.Light.Y < .5f)
                continue;
            lo = Vector2.Min(lo, v.LightUv);
            hi = Vector2.Max(hi, v.LightUv);
        }
        if (lo.X > hi.X)
            return new(1, default, 1);
        // uv spans the whole weapon, at least 30 cm
        float whole = MathF.Max(z1 - z0, .30f),
            units = whole / (.088f * MathF.Pow(whole / 1.05f, .42f));
        return new(units, new Vector2(lo.X, lo.Y * Aspect) * units, (hi.X - lo.X) * units);
    }
}
