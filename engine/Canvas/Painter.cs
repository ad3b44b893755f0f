using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>
/// Draws the graphics of a canvas. Lengths are canvas units relative to the current rectangle, with y up. It converts them to pixels.
/// </summary>
internal sealed class Painter(QuadBatch batch)
{
    private readonly CanvasPictures _pictures = CanvasPictures.Current;
    private Vector2 _origin,
        _right,
        _up;
    private Color _tint;
    private float _turn;
    private Vector2 _scale;

    /// <summary>Pixels for one canvas unit.</summary>
    private float _canvasScale;

    /// <summary>All following calls are relative to this rectangle.</summary>
    /// <param name="intoCanvas">The transform from the world to the canvas, for canvases in the scene. Null on the screen.</param>
    public void Enter(CanvasRect rect, float canvasScale, Color tint, in Matrix4x4? intoCanvas = null)
    {
        var world = intoCanvas is { } into ? rect.WorldMatrix * into : rect.WorldMatrix;
        _origin = new(world.M41, world.M42);
        _right = new(world.M11, world.M12);
        _up = new(world.M21, world.M22);
        _scale = new(_right.Length(), _up.Length());
        _turn = world.M12 == 0 ? 0 : MathF.Atan2(world.M12, world.M11);
        (_canvasScale, _tint) = (canvasScale, tint);
    }

    /// <summary>Pixels for one unit of the current rectangle, including its own scale.</summary>
    public float Pixels => _scale.Y;

    public void Panel(Rect rect, float radius, Color top, Color low, bool across, bool glass)
    {
        var quad = Shape(glass ? QuadKind.Glass : QuadKind.Fill, rect, radius);
        if (glass)
        {
            // While it fades, the blurred background fades too.
            quad.Width = _tint.A;
            top = top with { A = top.A / _tint.A };
            low = low with { A = low.A / _tint.A };
        }
        quad.UpperLeft = Tinted(top);
        quad.LowerRight = Tinted(low);
        (quad.LowerLeft, quad.UpperRight) = across ? (quad.UpperLeft, quad.LowerRight) : (quad.LowerRight, quad.UpperLeft);
        batch.Add(quad);
    }

    public void Rim(Rect rect, float radius, Color color, float width)
    {
        var quad = Shape(QuadKind.Rim, rect, radius);
        quad.Width = MathF.Max(1, width * Pixels);
        quad.Hollow = quad.Width + 1 + InCorners(quad);
        quad.Color = Tinted(color);
        batch.Add(quad);
    }

    /// <param name="covered">The distance from the edge at which another element covers the shadow. 0 for none.</param>
    public void Shadow(Rect rect, float radius, Color color, float size, float covered)
    {
        var quad = Shape(QuadKind.Shadow, rect, radius);
        quad.Width = size * Pixels;
        if (covered > 0)
            quad.Hollow = covered * Pixels + 1 + InCorners(quad);
        quad.Color = Tinted(color);
        batch.Add(quad);
    }

    public void Line(Vector2 from, Vector2 to, float width, Color color)
    {
        var way = (to - from) * _scale;
        var quad = Shape(QuadKind.Fill, new((from.X + to.X - width) / 2, (from.Y + to.Y - width) / 2, width, width), 0);
        quad.Half = new(way.Length() / 2, width / 2 * Pixels);
        quad.Turn += MathF.Atan2(way.Y, way.X);
        quad.Color = Tinted(color);
        batch.Add(quad);
    }

    /// <param name="part">The visible part of the picture, from 0 to 1.</param>
    public void Picture(Rect rect, Sprite sprite, Rect part, Color color, float radius = 0) =>
        Picture(rect, _pictures.Sprite(sprite, rect.Height / part.Height * Pixels), part, color, radius);

    public void Picture(Rect rect, Texture texture, Rect part, Color color, float radius = 0) =>
        Picture(rect, _pictures.Texture(texture, rect.Height / part.Height * Pixels), part, color, radius);

    private void Picture(Rect rect, ShownPicture picture, Rect part, Color color, float radius)
    {
        var quad = Shape(QuadKind.Picture, rect, radius);
        quad.Texture = picture.Texture;
        var room = picture.High - picture.Low;
        quad.UvLow = picture.Low + room * new Vector2(part.Left, part.Bottom);
        quad.UvHigh = picture.Low + room * new Vector2(part.Right, part.Top);
        quad.Color = Tinted(color);
        batch.Add(quad);
    }

    /// <summary>Draws one letter at a position on the baseline.</summary>
    /// <param name="lean">The horizontal offset of its top, as a share of its height.</param>
    public void Letter(char sign, Weight weight, float size, float x, float y, Color color, float lean = 0)
    {
        // Letters are drawn at twice their size and scaled down, which is sharp at any position. During an animation they keep their
        // resolution.
        int em = Math.Max(8, (int)MathF.Round(size * _canvasScale * 2 * Step(_scale.Y / _canvasScale)));
        var letter = _pictures.Letter(sign, weight, em);
        if (letter.Width == 0)
            return;
        float unit = size / em,
            width = letter.Width * unit,
            height = letter.Height * unit,
            low = y - letter.Y * unit - height;
        var quad = Shape(QuadKind.Picture, new(x + letter.X * unit + (low + height / 2 - y) * lean, low, width, height), 0);
        quad.Slant = height / 2 * lean * Pixels;
        quad.UvLow = letter.UvLow;
        quad.UvHigh = letter.UvHigh;
        quad.Color = Tinted(color);
        batch.Add(quad);
    }

    /// <summary>Returns the nearest height at which a baseline is on a whole pixel.</summary>
    public float Snap(float y)
    {
        if (_turn != 0 || _up.Y <= 0)
            return y;
        float pixel = _origin.Y + _up.Y * y;
        return y + (MathF.Round(pixel) - pixel) / _up.Y;
    }

    private static float Step(float scale) =>
        scale is > 0.85f and < 1.18f ? 1 : MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Max(scale, 0.05f)) * 2) / 2);

    private Quad Shape(QuadKind kind, Rect rect, float radius) =>
        new()
        {
            Kind = kind,
            Center = _origin + _right * rect.Center.X + _up * rect.Center.Y,
            Half = rect.Size / 2 * _scale,
            Turn = _turn,
            Radius = radius * Pixels,
        };

    /// <summary>The part of a rectangle that its round corners need.</summary>
    private static float InCorners(in Quad quad) => quad.Radius * 0.3f;

    private Color Tinted(Color color) => color * _tint;
}
