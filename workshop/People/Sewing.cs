using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>Sews patches onto a soft shape. Each follows the shape, and a dark seam runs around it.</summary>
/// <param name="cell">The size of the shape's cells. On coarse shapes, patches have fewer triangles.</param>
internal sealed class Sewing(Solid solid, Clay shape, bool left, float cell)
{
    private const float SeamWidth = 0.0020f;
    private const float SeamShade = 0.22f;

    /// <summary>The triangles of the shape lie slightly beside it, and must not show through.</summary>
    private const float Clear = 0.0007f;

    /// <summary>From where patches are laid onto the shape, in metres above it.</summary>
    private const float Above = 0.02f;
    private const float Deepest = 0.04f;

    /// <summary>Sews on a patch with the solid's current material. All parameters are those of the right hand.</summary>
    /// <param name="half">Half of the size across and along the patch.</param>
    /// <param name="below">The thickness of what lies between the shape and the patch.</param>
    public void Patch(Vector3 middle, Vector3 outward, Vector3 along, Vector2 half, float thick, float below = 0)
    {
        outward = outward.Unit();
        var across = Vector3.Cross(outward, along).Unit();
        along = Vector3.Cross(across, outward);
        int columns = Steps(half.X),
            rows = Steps(half.Y);
        Vector3 At(float x, float y, Vector2 size, float height)
        {
            // Rounded corners
            var over = middle + across * (x * (1 - 0.22f * y * y) * size.X) + along * (y * (1 - 0.22f * x * x) * size.Y);
            return Laid(Joints.Side(over + outward * Above, left), Joints.Side(outward, left), height);
        }

        var first = solid.Vertices.Count;
        for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++)
        {
            float x = column * 2f / columns - 1,
                y = row * 2f / rows - 1;
            Add(At(x, y, half, thick * (0.6f + 0.4f * (1 - x * x) * (1 - y * y))), solid.Tint);
        }
        for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            Quad(first + row * (columns + 1) + column, 1, columns + 1);

        var seam = solid.Vertices.Count;
        var around = 2 * (columns + rows);
        for (int i = 0; i < around; i++)
        {
            var (x, y) = Border(i, columns, rows);
            Add(At(x, y, half, thick * 0.6f), solid.Tint * SeamShade);
            Add(At(x, y, half + new Vector2(SeamWidth), below + Clear), solid.Tint * SeamShade);
        }
        for (int i = 0; i < around; i++)
        {
            int a = seam + i * 2,
                b = seam + (i + 1) % around * 2;
            solid.Tri(a, a + 1, b + 1);
            solid.Tri(a, b + 1, b);
        }
    }

    /// <summary>Lays a strap around the wrist.</summary>
    public void Band(float from, float to, float thick)
    {
        var sides = cell > 0.008f ? 12 : 20;
        ReadOnlySpan<(float Z, float Height)> profile = [(from - 0.001f, Clear), (from, thick), (to, thick), (to + 0.001f, Clear)];
        var first = solid.Vertices.Count;
        for (int i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            var outward = new Vector3(cos, sin, 0);
            foreach (var (z, height) in profile)
                Add(Laid(outward * 0.05f + new Vector3(0, 0, z), outward, height), solid.Tint);
        }
        for (int i = 0; i < sides; i++)
        for (int row = 0; row < 3; row++)
            Quad(first + i * 4 + row, 1, 4);
    }

    private int Steps(float half) => Math.Clamp((int)MathF.Round(half / (cell * 0.6f)), 2, 8);

    /// <summary>A corner of the grid on its border, from -1 to 1.</summary>
    private static (float X, float Y) Border(int i, int columns, int rows)
    {
        if (i < columns)
            return (i * 2f / columns - 1, -1);
        i -= columns;
        if (i < rows)
            return (1, i * 2f / rows - 1);
        i -= rows;
        return i < columns ? (1 - i * 2f / columns, 1) : (-1, 1 - (i - columns) * 2f / rows);
    }

    private void Quad(int corner, int right, int up)
    {
        solid.Tri(corner, corner + right, corner + right + up);
        solid.Tri(corner, corner + right + up, corner + up);
    }

    /// <summary>Falls onto the shape and stays at a height above it.</summary>
    private Vector3 Laid(Vector3 from, Vector3 outward, float height)
    {
        var fallen = 0f;
        for (int i = 0; i < 16 && fallen < Deepest; i++)
            fallen += shape.Distance(from - outward * fallen);
        var at = from - outward * MathF.Min(fallen, Deepest);
        return at + shape.Normal(at) * height;
    }

    private void Add(Vector3 at, Vector3 tint)
    {
        var normal = shape.Normal(at);
        solid.Vertices.Add(
            new Vertex
            {
                Position = at.Point(solid.Matrix),
                Normal = normal.Direction(solid.Matrix).Unit(),
                Uv = Clay.FlatUv(at, normal) * solid.UvScale,
                Tint = Vector3.Min(tint, Vector3.One),
                Gloss = solid.Gloss,
                Light = new(1, solid.Mask, solid.Glow, 1),
                Chart = -1,
                Bone0 = solid.Bone,
                Bone1 = solid.Bone,
            }
        );
    }
}
