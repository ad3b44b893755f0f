/*
 * Fills the rectangle that one chart occupies in the shared light map. AskRows samples each texel,
 * while AskRoughly samples a coarse grid, smooths it and interpolates between its points. Both
 * write straight into the map, and Mend reads those texels back, so it must run after them. A
 * light with negative W lies inside a wall and stays out of the averages until Fill has replaced
 * it.
 */
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>Computes the texels of a flat face. A texel inside a wall is 0.</summary>
internal sealed class ChartLight(Chart chart, uint[] map, int mapWidth)
{
    private static readonly Vector4 _dark = new(0.03f, 0.03f, 0.03f, 0);

    /// <summary>Samples every texel of some rows.</summary>
    public void AskRows(Skylight sky, int rays, int from, int to)
    {
        for (int y = from; y < to; y++)
        for (int x = 0; x < chart.Width; x++)
            At(x, y) = BakedLight.Pack(Ask(sky, rays, x, y));
    }

    /// <summary>
    /// Turns a position in the chart into one in the shared map: with chart.X 10, chart.Y 4 and
    /// mapWidth 256, At(2, 1) is entry 5 * 256 + 12 = 1292.
    /// </summary>
    private ref uint At(int x, int y) => ref map[(chart.Y + y) * mapWidth + chart.X + x];

    private Vector4 Ask(Skylight sky, int rays, int x, int y)
    {
        // Texel 1 is half a texel inside the face and texel 0 half a texel outside. With
        // InnerWidth 4, x from 0 to 5 gives shares from -0.125 to 1.125.
        float u = chart.Min.X + (x - 0.5f) / chart.InnerWidth * (chart.Max.X - chart.Min.X),
            v = chart.Min.Y + (y - 0.5f) / chart.InnerHeight * (chart.Max.Y - chart.Min.Y);
        // The normal tilts along AxisU in proportion to the distance from the middle of the chart.
        var lean = (u - (chart.Min.X + chart.Max.X) / 2) * chart.Lean;
        var normal = lean == 0 ? chart.Normal : (chart.Normal + chart.AxisU * lean).Unit();
        return sky.At(chart.Origin + chart.AxisU * u + chart.AxisV * v, normal, rays, x * 7 + y * 131);
    }

    /// <summary>Samples some texels and interpolates the others.</summary>
    public void AskRoughly(Skylight sky, int rays, int step)
    {
        // Rounded up, so that samples are at most step texels apart, with at least two for the
        // divisions below. Width 13 and step 5 give 4 columns, at 0, 4, 8 and 12.
        int across = Math.Max(2, (chart.Width + step - 2) / step + 1),
            down = Math.Max(2, (chart.Height + step - 2) / step + 1);
        float stepX = (chart.Width - 1f) / (across - 1),
            stepY = (chart.Height - 1f) / (down - 1);
        var asked = new Vector4[across * down];
        for (int j = 0; j < down; j++)
        for (int i = 0; i < across; i++)
            asked[j * across + i] = AskOnFace(sky, rays, (int)(i * stepX), (int)(j * stepY));
        asked = Smooth(asked, across, down);
        for (int y = 0; y < chart.Height; y++)
        for (int x = 0; x < chart.Width; x++)
        {
            // The last texel uses the cell before it: x = 12 in that example gives i = 2 and u =
            // 1, so i + 1 stays inside the grid.
            int i = Math.Min((int)(x / stepX), across - 2),
                j = Math.Min((int)(y / stepY), down - 2);
            float u = x / stepX - i,
                v = y / stepY - j,
                total = 0;
            var sum = Vector4.Zero;
            for (int k = 0; k < 4; k++)
            {
                var light = asked[(j + k / 2) * across + i + k % 2];
                if (light.W < 0)
                    continue;
                // The small addition lets a texel exactly on a blocked sample still get light from
                // the other corners of its cell. The total is 0 only if all four are blocked, and
                // Mend fills that texel later.
                var weight = (k % 2 == 0 ? 1 - u : u) * (k / 2 == 0 ? 1 - v : v) + 1e-4f;
                sum += light * weight;
                total += weight;
            }
            At(x, y) = total > 0 ? BakedLight.Pack(sum / total) : 0;
        }
    }

    /// <summary>
    /// The outermost texels are beside the face, where its neighbours often cover them. They only count if the next ones are inside a wall.
    /// </summary>
    private Vector4 AskOnFace(Skylight sky, int rays, int x, int y)
    {
        // Math.Clamp throws if its bounds cross, so a chart needs at least 3 texels each way.
        // ChartPacker gives it at least 4.
        var light = Ask(sky, rays, Math.Clamp(x, 1, chart.Width - 2), Math.Clamp(y, 1, chart.Height - 2));
        return light.W >= 0 ? light : Ask(sky, rays, x, y);
    }

    /// <summary>
    /// Removes most of the noise of few rays, which would look like stains on walls in the shade. The edges of sunlight stay sharp.
    /// </summary>
    private static Vector4[] Smooth(Vector4[] asked, int across, int down)
    {
        // Results go to a copy, so that each average reads unsmoothed neighbours.
        var smooth = (Vector4[])asked.Clone();
        for (int j = 0; j < down; j++)
        for (int i = 0; i < across; i++)
        {
            if (asked[j * across + i].W < 0)
                continue;
            var (sum, total) = (Vector4.Zero, 0f);
            for (int y = Math.Max(0, j - 1); y <= Math.Min(down - 1, j + 1); y++)
            for (int x = Math.Max(0, i - 1); x <= Math.Min(across - 1, i + 1); x++)
                if (asked[y * across + x] is { W: >= 0 } near)
                {
                    var weight = (x == i ? 2 : 1) * (y == j ? 2 : 1);
                    (sum, total) = (sum + near * weight, total + weight);
                }
            // W comes from the sample itself, unaveraged. The total is 16 in the middle of the
            // grid but 9 at its corners, where neighbours are missing.
            smooth[j * across + i] = (sum / total) with { W = asked[j * across + i].W };
        }
        return smooth;
    }

    /// <summary>Texels inside walls get the light of their neighbours.</summary>
    /// <param name="isSoft">Also smooths the noise of few samples.</param>
    public void Mend(bool isSoft)
    {
        var light = new Vector4[chart.Width * chart.Height];
        for (int y = 0; y < chart.Height; y++)
        for (int x = 0; x < chart.Width; x++)
            light[y * chart.Width + x] = At(x, y) is var texel and > 0 ? BakedLight.Unpack(texel) : new(0, 0, 0, -1);
        // Must come before Soft, which averages without checking W.
        Fill(light);
        for (int y = 0; y < chart.Height; y++)
        for (int x = 0; x < chart.Width; x++)
            At(x, y) = BakedLight.Pack(isSoft ? Soft(light, x, y) : light[y * chart.Width + x]);
    }

    private void Fill(Vector4[] light)
    {
        // Applied only after the whole scan, so light spreads by one texel per round in every
        // direction, whatever the order of the scan.
        var fixes = new List<(int At, Vector4 Light)>();
        for (int round = 0; round < 6; round++)
        {
            fixes.Clear();
            for (int i = 0; i < light.Length; i++)
                if (light[i].W < 0 && Around(light, i % chart.Width, i / chart.Width) is { } found)
                    fixes.Add((i, found));
            if (fixes.Count == 0)
                break;
            foreach (var (at, found) in fixes)
                light[at] = found;
        }
        // Whatever is more than six texels from light, or in a chart without any, becomes dark. No
        // negative W remains.
        for (int i = 0; i < light.Length; i++)
            if (light[i].W < 0)
                light[i] = _dark;
    }

    private Vector4? Around(Vector4[] light, int x, int y)
    {
        var sum = Vector4.Zero;
        var count = 0;
        for (int j = Math.Max(0, y - 1); j <= Math.Min(chart.Height - 1, y + 1); j++)
        for (int i = Math.Max(0, x - 1); i <= Math.Min(chart.Width - 1, x + 1); i++)
            if (light[j * chart.Width + i] is { W: >= 0 } near)
            {
                sum += near;
                count++;
            }
        return count > 0 ? sum / count : null;
    }

    /// <summary>
    /// Positions beyond the edge repeat the border texel, so the weights 4, 2 and 1 always add up
    /// to 16. Unlike Smooth, it averages W too.
    /// </summary>
    private Vector4 Soft(Vector4[] light, int x, int y)
    {
        var sum = Vector4.Zero;
        for (int j = -1; j <= 1; j++)
        for (int i = -1; i <= 1; i++)
            sum +=
                light[Math.Clamp(y + j, 0, chart.Height - 1) * chart.Width + Math.Clamp(x + i, 0, chart.Width - 1)]
                * ((i == 0 ? 2 : 1) * (j == 0 ? 2 : 1));
        return sum / 16;
    }
}
