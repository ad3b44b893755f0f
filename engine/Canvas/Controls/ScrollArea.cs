namespace Korvanth.Engine;

/// <summary>A scrollable area. The wheel and the pointer move its content.</summary>
[Needs(typeof(Mask))]
public sealed class ScrollArea : CanvasPart, IScroll, IDrag
{
    /// <summary>Units for one notch of the wheel.</summary>
    private const float Notch = 120;

    private (float Offset, float Height, float Room, float Width) _told = (float.NaN, 0, 0, 0);
    private float _aim = float.NaN;

    /// <summary>The moved content. It is attached to the upper edge and as high as everything that it contains.</summary>
    public CanvasRect Content = null!;

    /// <summary>Shows the visible part. Its parent is the scroll bar, which is hidden if everything fits.</summary>
    public CanvasRect? Thumb;

    /// <summary>Short content is at the lower edge, as in a conversation.</summary>
    public bool FromBottom;

    /// <summary>Called with the position after every change of position or size.</summary>
    public Action<float>? Scrolled { get; set; }

    private float Room => Math.Max(0, Content.Height - CanvasRect.Height);

    /// <summary>How far the content was moved up.</summary>
    public float Offset
    {
        get => Math.Max(0, Content.AnchoredPosition.Y);
        set
        {
            _aim = float.NaN;
            Put(value);
        }
    }

    /// <summary>1 for the top, 0 for the bottom.</summary>
    public float Position
    {
        get => Room > 0 ? 1 - Math.Clamp(Offset / Room, 0, 1) : 1;
        set => Offset = (1 - value) * Room;
    }

    private void Put(float offset) =>
        Content.AnchoredPosition = Content.AnchoredPosition with
        {
            Y = FromBottom && Room == 0 ? Content.Height - CanvasRect.Height : Math.Clamp(offset, 0, Room),
        };

    public void OnScroll(PointerEvent e) => _aim = Math.Clamp((float.IsNaN(_aim) ? Offset : _aim) - e.Scroll * Notch, 0, Room);

    public void OnDrag(PointerEvent e) => Offset += e.Delta.Y / CanvasWorld.Current.Scale;

    internal override void Attach()
    {
        base.Attach();
        CanvasWorld.Current.Scrolling.Add(this);
    }

    internal override void Detach()
    {
        base.Detach();
        CanvasWorld.Current.Scrolling.Remove(this);
        _aim = float.NaN;
    }

    /// <summary>Continues the movement that the wheel has started.</summary>
    internal void Glide()
    {
        if (float.IsNaN(_aim))
            return;
        _aim = Math.Clamp(_aim, 0, Room);
        float left = _aim - Offset,
            next = MathF.Abs(left) < 0.5f ? _aim : Offset + left * (1 - MathF.Exp(-Time.UnscaledDelta * 22));
        Put(next);
        if (next == _aim)
            _aim = float.NaN;
    }

    /// <summary>Reports changes since the last call. Returns true if there were any.</summary>
    internal bool Settle()
    {
        // Adapts the position to shorter content.
        Put(Offset);
        var now = (Offset, Content.Height, CanvasRect.Height, CanvasRect.Width);
        if (now == _told)
            return false;
        _told = now;
        ShowThumb();
        if (Scrolled != null)
            Guard.Try(this, static s => s.Scrolled!(s.Position));
        return true;
    }

    private void ShowThumb()
    {
        if (Thumb is not { Parent: CanvasRect bar })
            return;
        float height = Content.Height,
            seen = CanvasRect.Height;
        bar.SceneObject.SetActive(Room > 0.5f);
        if (Room <= 0.5f)
            return;
        float part = Math.Max(seen / height, Math.Min(1, 36 / Math.Max(1, bar.Height))),
            top = 1 - Offset / Room * (1 - part);
        Thumb.AnchorMin = Thumb.AnchorMin with { Y = top - part };
        Thumb.AnchorMax = Thumb.AnchorMax with { Y = top };
    }
}
