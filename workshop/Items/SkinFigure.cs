/*
 * Lays pictures of figures over the paint of a skin, one point at a time. An order is read from
 * text and paints its figure into a bitmap once, when its owner is constructed; after that, Over
 * only samples the bitmap. A single figure sits at one place of the weapon, while strewn ones fill
 * a grid of cells, and both end in the same static blend.
 */
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>
/// A figure of a skin, read from a text such as "name@2*1.2:15/#colour/#colour": the weapon's second largest place, 1.2 times the usual
/// size, rotated by 15 degrees.
/// </summary>
internal readonly record struct FigureOrder(string Name, int Spot, float Size, float Turn, Vector3[] Colors)
{
    public static FigureOrder Read(string text, float size, Vector3[] colors)
    {
        var parts = text.Split('/');
        var name = parts[0];
        // Each Take cuts the name at its mark, so the marks are read from last to first:
        // "star@2*1.2:15" gives 15, then 1.2, then 2, and leaves "star".
        var turn = Take(':', 0);
        size = Take('*', size);
        var spot = (int)Take('@', 1);
        return new(name, spot, size, turn, parts.Length > 1 ? [.. parts.Skip(1).Select(Inks.Rgb)] : colors);

        float Take(char mark, float otherwise)
        {
            var at = name.IndexOf(mark);
            if (at < 0)
                return otherwise;
            var value = Art.N(name[(at + 1)..]);
            name = name[..at];
            return value;
        }
    }

    public Bitmap Paint(FigurePainter painter, int pixels) => painter.Paint(Figure.Get(Name), Colors, pixels);
}

/// <summary>One large figure on a skin.</summary>
internal sealed class SkinFigure
{
    private const int Pixels = 192;
    private readonly Bitmap _picture;
    private readonly Vector2 _at;
    private readonly float _size;
    private readonly float _sin;
    private readonly float _cos;

    public SkinFigure(FigureOrder order, Art art, (Vector2 At, float Radius) spot)
    {
        var painter = new FigurePainter
        {
            Finish = art.Text("finish"),
            Rim = art.Number("rim", 0),
            Room = 52,
        };
        _picture = order.Paint(painter, Pixels);
        _at = spot.At;
        _size = order.Size * spot.Radius * 2.25f;
        (_sin, _cos) = MathF.SinCos(order.Turn * Maths.DegToRad);
    }

    public Vector4 Over(Vector4 paint, Vector2 place) => Over(paint, _picture, place - _at, _size, _sin, _cos);

    /// <param name="offset">The distance from the middle of the picture.</param>
    public static Vector4 Over(Vector4 paint, Bitmap picture, Vector2 offset, float size, float sin, float cos)
    {
        // Rotating the offset backwards brings it into the upright picture, which then spans -0.5
        // to 0.5.
        var at = new Vector2(offset.X * cos + offset.Y * sin, offset.Y * cos - offset.X * sin) / size;
        if (MathF.Abs(at.X) > 0.5f || MathF.Abs(at.Y) > 0.5f)
            return paint;
        var ink = picture.Sample(at.X + 0.5f, at.Y + 0.5f);
        // The ink's colour is added as it is, so it must already be multiplied by its alpha. The
        // shine only fades: 0.4 under ink of alpha 0.5 becomes 0.2.
        return paint * (1 - ink.W) + ink with { W = 0 };
    }
}

/// <summary>A figure that is repeated all over the skin in different sizes and rotations.</summary>
internal sealed class StrewnFigures(FigureOrder order, Art art, Pattern dice)
{
    private const int Pixels = 96;
    private readonly float _cell = order.Size;
    private readonly Bitmap _picture = order.Paint(
        new()
        {
            Finish = art.Text("finish"),
            Rim = 0,
            Room = 52,
            Ink = 2.6f,
        },
        Pixels
    );

    public Vector4 Over(Vector4 paint, Vector2 place)
    {
        // Floor keeps the cells even below 0: -0.3 belongs to cell -1, where a cast alone would
        // give 0.
        int column = (int)MathF.Floor(place.X / _cell),
            row = (int)MathF.Floor(place.Y / _cell);
        // A figure can reach into the neighbouring cells.
        for (int y = row - 1; y <= row + 1; y++)
        for (int x = column - 1; x <= column + 1; x++)
        {
            var offset = place - Middle(x, y);
            var size = _cell * (0.62f + 0.3f * dice.Rnd(x, y, 4));
            // Inside the rotated picture this sum is at most size, so only points that the blend
            // would leave unchanged are skipped.
            if (MathF.Abs(offset.X) + MathF.Abs(offset.Y) >= size * 1.5f)
                continue;
            var (sin, cos) = MathF.SinCos((dice.Rnd(x, y, 3) - 0.5f) * 1.5f);
            paint = SkinFigure.Over(paint, _picture, offset, size, sin, cos);
        }
        return paint;
    }

    /// <summary>
    /// Odd rows move by half a cell, like bricks.
    /// </summary>
    private Vector2 Middle(int x, int y) =>
        new Vector2(x + 0.5f + (y & 1) * 0.5f + (dice.Rnd(x, y, 1) - 0.5f) * 0.3f, y + 0.5f + (dice.Rnd(x, y, 2) - 0.5f) * 0.3f) * _cell;
}
