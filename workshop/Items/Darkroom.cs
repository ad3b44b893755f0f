namespace Korvanth.Workshop.Items;

/// <summary>
/// Lights and colours a <see cref="Shot"/>, with the light of the menu: soft and white from the front left, low and orange from behind.
/// </summary>
/// <param name="skin">Null leaves the item unpainted.</param>
/// <param name="rim">The colour of the light around the edge. It shows the rarity.</param>
public sealed class Darkroom(Skin? skin, Vector3 rim)
{
    private static readonly Vector3 _key = Vector3.Normalize(new Vector3(-0.48f, 0.62f, 0.62f));
    private static readonly Vector3 _sun = Vector3.Normalize(new Vector3(0.66f, 0.52f, -0.42f));
    private static readonly Vector3 _keyGlint = Vector3.Normalize(_key + Vector3.UnitZ);

    private record struct Surface(Vector3 Color, float Gloss, float Metal, float Glow);

    public Vector3 Light(in ShotSample s, Shot shot)
    {
        var (color, gloss, metal, glow) = SurfaceOf(s, shot.Frame);
        var normal = s.Normal;
        float open = s.Open,
            key = MathF.Max(Vector3.Dot(normal, _key), 0),
            sun = MathF.Max(Vector3.Dot(normal, _sun) * 0.8f + 0.2f, 0),
            edge = MathF.Pow(1 - MathF.Max(normal.Z, 0), 3);
        var ambient = Vector3.Lerp(new(0.30f, 0.22f, 0.20f), new(0.46f, 0.50f, 0.62f), normal.Y * 0.5f + 0.5f);
        var lit =
            color
            * (1 - metal * 0.62f)
            * (
                ambient * open
                + new Vector3(1.18f, 1.12f, 1.04f) * key * (0.5f + 0.5f * open)
                + new Vector3(1.35f, 0.72f, 0.34f) * sun * (0.4f + 0.6f * open) * 0.75f
            );
        var seen = Mirrored(s, shot.Size, metal);
        var glint = MathF.Pow(MathF.Max(Vector3.Dot(normal, _keyGlint), 0), 12 + 90 * gloss);
        lit += seen * gloss * open * (0.05f + 0.42f * edge + 0.10f * gloss);
        lit += new Vector3(1, 0.97f, 0.92f) * glint * gloss * (0.10f + 0.55f * gloss) * open;
        lit += color * seen * metal * 1.75f * open;
        lit += rim * edge * open * 0.75f * (0.35f + 0.65f * MathF.Max(normal.Y + 0.3f, 0));
        lit += color * glow;
        return Print(lit * 0.94f, metal);
    }

    private Surface SurfaceOf(in ShotSample s, in SkinFrame frame)
    {
        var bare = new Surface(s.Tint, s.Gloss, Maths.Smooth(0.96f, 1, s.Gloss), s.Glow * 6);
        if (skin == null)
            return bare;
        if (s.Mask > 0.5f)
        {
            var paint = skin.At(s.Uv.X, s.Uv.Y, frame.Length);
            var color = Vector3.Max(new(paint.X, paint.Y, paint.Z), Vector3.Zero);
            return new(
                color * color * s.Tone,
                Math.Clamp(skin.Gloss * (0.55f + MathF.Max(paint.W, 0) * 0.9f), 0, 1),
                skin.Metal * Math.Clamp(0.5f + paint.W, 0, 1),
                paint.W < 0 ? -paint.W * 0.9f : bare.Glow
            );
        }
        return s.Glow > 0 ? bare : bare with { Color = Vector3.Lerp(s.Tint, FittingOf(s), Vividness(s.Tint)) };
    }

    /// <summary>
    /// The colour of small parts. Coloured ones take the skin's accent, rubber grips only a little of it, and black and steel parts none.
    /// </summary>
    private Vector3 FittingOf(in ShotSample s)
    {
        var accent = skin!.Accent * skin.Accent;
        var top = MathF.Max(s.Tint.X, MathF.Max(s.Tint.Y, s.Tint.Z));
        return s.Gloss < 0.15f ? new Vector3(0.016f, 0.019f, 0.022f) + accent * 0.05f : accent * MathF.Min(1, 0.25f + top * 1.1f);
    }

    private static float Vividness(Vector3 color)
    {
        float top = MathF.Max(color.X, MathF.Max(color.Y, color.Z)),
            low = MathF.Min(color.X, MathF.Min(color.Y, color.Z));
        return Maths.Smooth(0.45f, 0.70f, (top - low) / (top + 0.004f));
    }

    /// <summary>What a polished surface reflects: a long soft lamp above, a dark floor and a warm horizon.</summary>
    private static Vector3 Mirrored(in ShotSample s, int size, float metal)
    {
        var seen = 2 * MathF.Max(s.Normal.Z, 0) * s.Normal - Vector3.UnitZ;
        // Flat steel would reflect a single tone, so the reflected room is slightly uneven.
        seen.Y += 0.34f * metal * MathF.Sin((s.At % size * 0.9f + s.At / size * 0.55f) * 15 / size);
        float lamp =
                Maths.Smooth(0.30f, 0.62f, seen.Y) * (1 - Maths.Smooth(0.80f, 0.98f, seen.Y)) * Maths.Smooth(-0.9f, -0.1f, 0.4f - seen.X),
            fromHorizon = seen.Y * 5 + 0.3f;
        return new Vector3(0.16f, 0.17f, 0.21f)
            + new Vector3(1.5f, 1.5f, 1.45f) * lamp * (1 + metal * 0.5f)
            + new Vector3(0.95f, 0.52f, 0.28f) * MathF.Exp(-fromHorizon * fromHorizon);
    }

    /// <summary>Converts light to the colours of the screen, with a little more saturation and soft highlights.</summary>
    private static Vector3 Print(Vector3 light, float metal)
    {
        var grey = light.X * 0.30f + light.Y * 0.55f + light.Z * 0.15f;
        light = Vector3.Max(Vector3.Lerp(new(grey), light, 1.20f - 0.14f * metal), Vector3.Zero);
        return new(Tone(light.X), Tone(light.Y), Tone(light.Z));

        static float Tone(float v) => MathF.Pow(v < 0.6f ? v : 0.6f + 0.4f * (1 - MathF.Exp(-(v - 0.6f) / 0.4f)), 1 / 2.2f);
    }
}
