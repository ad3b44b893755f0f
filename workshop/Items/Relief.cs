using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Turns a figure into enamel with metal edges. Each layer is a plate, and outlined layers have a metal rim.</summary>
internal static class Relief
{
    /// <param name="figure">The name of the figure. With a - in front it is mirrored.</param>
    /// <param name="size">In percent of the figure's own size.</param>
    public static void Build(Solid solid, string figure, string[] colors, Vector3 at, float size, float depth)
    {
        var scale = new Vector2(figure[0] == '-' ? -1 : 1, -1) * size / 100;
        Build(solid, Figure.Get(figure.TrimStart('-')), colors, colors.FirstOrDefault(""), at, scale, depth);
    }

    /// <param name="metal">The metal of the rims and of layers with the letter m. A colour works as well.</param>
    public static void Build(Solid solid, Figure figure, string[] colors, string metal, Vector3 at, Vector2 scale, float depth)
    {
        var (tint, gloss) = (solid.Tint, solid.Gloss);
        solid.Push(Matrix4x4.CreateTranslation(at));
        var step = 0;
        foreach (var layer in figure.Layers)
        {
            // Each layer is slightly higher than the one before.
            step++;
            Vector2[][] outlines = [.. layer.Shapes.SelectMany(s => s.Outlines()).Select(line => Array.ConvertAll(line, p => p * scale))];
            if (layer.HasInk)
            {
                (solid.Tint, solid.Gloss) = (tint * 0.42f, 0.6f);
                Cut(solid, outlines.Select(line => Grown(line, 0.9f)), depth * 0.86f + step * 0.16f);
            }
            (solid.Tint, solid.Gloss) = (tint, gloss);
            Paint(solid, layer, colors, metal);
            Cut(solid, outlines, depth + step * 0.16f);
        }
        solid.Pop();
        (solid.Tint, solid.Gloss) = (tint, gloss);
    }

    private static void Paint(Solid solid, FigureLayer layer, string[] colors, string metal)
    {
        if (colors.Length == 0)
            solid.Tint *= (layer.Shade < 0 ? 0.6f : 1) * (layer.Color == 'k' ? 0.25f : 1);
        else if (layer.Hex == "" && layer.Color is >= 'a' and <= 'f' or 'm')
        {
            SmallModel.Paint(solid, layer.Color == 'm' ? metal : colors[Math.Min(layer.Color - 'a', colors.Length - 1)]);
            solid.Tint *= layer.Shade < 0 ? 0.55f : 1;
        }
        else
            SmallModel.Paint(
                solid,
                layer.Hex != "" ? layer.Hex
                    : layer.Color == 'k' ? "#18212B"
                    : "#F7F2E6"
            );
    }

    private static void Cut(Solid solid, IEnumerable<Vector2[]> outlines, float high)
    {
        foreach (var line in outlines)
            if (line.Length > 2)
                solid.Slab(line, -high, high, MathF.Min(0.5f, high * 0.3f));
    }

    private static Vector2[] Grown(Vector2[] line, float by)
    {
        var count = line.Length;
        float area = 0;
        for (int i = 0; i < count; i++)
            area += line[i].X * line[(i + 1) % count].Y - line[(i + 1) % count].X * line[i].Y;
        var grown = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 before = line[i] - line[(i + count - 1) % count],
                after = line[(i + 1) % count] - line[i],
                along = Vector2.Normalize(before / (before.Length() + 1e-6f) + after / (after.Length() + 1e-6f) + new Vector2(1e-6f));
            grown[i] = line[i] + new Vector2(along.Y, -along.X) * by * MathF.Sign(area);
        }
        return grown;
    }
}
