/*
 * Walks the canvases of a world and draws their rectangles into a quad batch, either for a range
 * of screen orders or for one camera. Each canvas that is drawn on its own starts a recursive walk
 * that carries a colour and a clip down the tree, while batch, painter, scale and inverse matrix
 * stay in fields, set before the walk starts. Clips computes the visible area for this walk and
 * also tests whether a point lies inside one.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Passes the canvases of a client to the renderer.</summary>
internal sealed class CanvasPainting(CanvasWorld world) : ICanvasSource
{
    private Painter _painter = null!;
    private QuadBatch _batch = null!;
    private float _scale;
    private Matrix4x4? _intoCanvas;

    public int? Hiding
    {
        get
        {
            int? highest = null;
            // A comparison with null is false, so the first match is always taken. With orders 2,
            // 5 and 3 the result is 5, and without a match it stays null.
            foreach (var canvas in world.Canvases)
                if (canvas is { HidesAll: true, World: false } && !(canvas.Order < highest))
                    highest = canvas.Order;
            return highest;
        }
    }

    public bool IsLoading => world.Canvases.Exists(static canvas => canvas.IsLoading);

    /// <summary>
    /// The lower bound is exclusive and the upper inclusive, so the ranges 0 to 5 and 5 to 9 draw a
    /// canvas of order 5 only once.
    /// </summary>
    public void Fill(QuadBatch batch, int above, int upTo)
    {
        world.Sort();
        foreach (var canvas in world.Canvases)
            if (canvas is { World: false, IsOnItsOwn: true } && canvas.Order > above && canvas.Order <= upTo)
                Draw(canvas, batch, world.Scale);
    }

    public void FillWorld(QuadBatch batch, Camera camera)
    {
        foreach (var canvas in world.Canvases)
            if (canvas is { World: true, IsOnItsOwn: true } && (camera.Mask & 1 << canvas.SceneObject.Layer) != 0)
            {
                batch.Place = canvas.Transform.WorldMatrix;
                // Stays null if the matrix has no inverse, for example with a scale of 0.
                _intoCanvas = Matrix4x4.Invert(canvas.Transform.WorldMatrix, out var into) ? into : null;
                Draw(canvas, batch, 1);
            }
        (batch.Place, _intoCanvas) = (null, null);
    }

    private void Draw(Canvas canvas, QuadBatch batch, float scale)
    {
        Begin(batch, scale);
        var (rect, clip, color) = (canvas.CanvasRect, QuadClip.None, Color.White);
        // The walk starts at this canvas, so the groups and masks of its ancestors must be
        // collected first.
        if (rect.Parent is CanvasRect above)
        {
            color = CanvasGroup.Above(above).Color;
            clip = Clips.Above(above);
        }
        Draw(rect, color, clip);
    }

    private void Begin(QuadBatch batch, float scale)
    {
        // A painter belongs to one batch and is kept until another batch is passed.
        if (!ReferenceEquals(_batch, batch))
            (_batch, _painter) = (batch, new(batch));
        _scale = scale;
    }

    private void Draw(CanvasRect rect, Color color, in QuadClip clip)
    {
        if (rect.Fading is { Enabled: true } group)
            color = group.Over(color);
        // This also skips everything below the rectangle.
        if (Clips.IsBeyond(clip, rect))
            return;
        // Elements below may ignore parent groups, for example a popup that hides its own screen.
        var isSeen = color.A > 0;
        // The mask applies only to children; the rectangle's own graphics keep the outer clip.
        var inner = rect.Mask is { Enabled: true } mask ? Clips.Inside(clip, rect, mask) : clip;
        if (inner.Half.X <= 0 || inner.Half.Y <= 0)
            return;
        if (isSeen && rect.Graphics.Length > 0)
        {
            _painter.Enter(rect, _scale, color, _intoCanvas);
            _batch.Clip = clip;
            foreach (var graphic in rect.Graphics)
                if (graphic.IsAttached)
                    graphic.Draw(_painter);
        }
        // A nested canvas that is on its own is left out here, because the loop over all canvases
        // draws it.
        foreach (var child in rect.Children)
            if (
                child is CanvasRect below
                && below.SceneObject.ActiveSelf
                && !below.SceneObject.IsDoomed
                && below.Canvas is not { IsOnItsOwn: true }
            )
                Draw(below, color, inner);
    }
}

/// <summary>The visible area within masks.</summary>
internal static class Clips
{
    public static QuadClip Above(CanvasRect? rect)
    {
        if (rect is null)
            return QuadClip.None;
        // Starts at the root, so each mask narrows the area of those above it.
        var clip = Above(rect.Parent as CanvasRect);
        return rect.Mask is { Enabled: true } mask ? Inside(clip, rect, mask) : clip;
    }

    public static QuadClip Inside(in QuadClip outer, CanvasRect rect, Mask mask)
    {
        var (area, world) = (rect.Rect, rect.WorldMatrix);
        var center = Vector3.Transform(new(area.Center, 0), world);
        var half = area.Size / 2 * new Vector2(MathF.Abs(world.M11), MathF.Abs(world.M22));
        float radius = mask.Round ? MathF.Min(half.X, half.Y) : Panel.Rounded(mask.Radius, area.Size) * MathF.Abs(world.M22);
        var own = new QuadClip(new(center.X, center.Y), half, radius);
        Vector2 low = Vector2.Max(own.Center - own.Half, outer.Center - outer.Half),
            high = Vector2.Min(own.Center + own.Half, outer.Center + outer.Half);
        // Spans of 50 to 150 and -80 to 80 give 50 to 80, so centre 65 and half 15. Without an
        // overlap half becomes negative, which ends the walk in Draw.
        var both = new QuadClip((low + high) / 2, (high - low) / 2, 0);
        // If two round masks overlap, the smaller one keeps its corners.
        return Same(both, own) ? own
            : Same(both, outer) ? outer
            : both;
    }

    /// <summary>
    /// The rectangle and its surroundings are hidden. Shadows and badges never extend further than the rectangle's own size. Rectangles
    /// without a size only contain others.
    /// </summary>
    public static bool IsBeyond(in QuadClip clip, CanvasRect rect)
    {
        const float leastMargin = 64;
        if (clip.Half.X >= QuadClip.None.Half.X)
            return false;
        var area = rect.Rect;
        if (area.Width <= 0 || area.Height <= 0)
            return false;
        var world = rect.WorldMatrix;
        var center = Vector3.Transform(new(area.Center, 0), world);
        var half = area.Size / 2;
        Vector2 reach = new(
            MathF.Abs(world.M11) * half.X + MathF.Abs(world.M21) * half.Y,
            MathF.Abs(world.M12) * half.X + MathF.Abs(world.M22) * half.Y
        );
        // A half width of 50 reaches 150 from the centre, one of 10 reaches 74 because of the
        // least margin.
        reach += Vector2.Max(2 * reach, new(leastMargin));
        var away = Vector2.Abs(new Vector2(center.X, center.Y) - clip.Center) - clip.Half;
        return away.X > reach.X || away.Y > reach.Y;
    }

    /// <summary>
    /// Tolerates differences below 0.1, as the limit is squared.
    /// </summary>
    private static bool Same(in QuadClip a, in QuadClip b) =>
        Vector2.DistanceSquared(a.Center, b.Center) < 0.01f && Vector2.DistanceSquared(a.Half, b.Half) < 0.01f;

    public static bool Contains(in QuadClip clip, Vector2 point)
    {
        // Measures from the centre of the corner's arc. With half 50 by 20 and radius 10, the
        // point 48, 18 gives 8, 8 and a length of 11.3, so it is outside.
        var q = Vector2.Max(Vector2.Abs(point - clip.Center) - clip.Half + new Vector2(clip.Radius), Vector2.Zero);
        return q.Length() <= clip.Radius + (clip.Radius == 0 ? 0.001f : 0);
    }
}
