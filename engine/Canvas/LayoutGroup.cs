namespace Korvanth.Engine;

/// <summary>
/// Arranges the children of its object. Inactive ones, and those with a matching <see cref="LayoutElement"/>, are ignored.
/// </summary>
public abstract class LayoutGroup : CanvasPart
{
    private long _arrangedAt = -1;
    private Vector4 _padding;
    private Vector2 _spacing;
    private Align _align;

    /// <summary>Left, bottom, right and top.</summary>
    [Field]
    public Vector4 Padding
    {
        get => _padding;
        set => Set(ref _padding, value);
    }

    /// <summary>The space between neighbours. Groups with one direction only use that part.</summary>
    [Field]
    public Vector2 Spacing
    {
        get => _spacing;
        set => Set(ref _spacing, value);
    }

    /// <summary>The position of the children if there is more space than they need.</summary>
    [Field]
    public Align Align
    {
        get => _align;
        set => Set(ref _align, value);
    }

    internal abstract float ContentWidth { get; }
    internal abstract float ContentHeight { get; }

    /// <summary>The width of a child in this group.</summary>
    internal abstract float WidthOf(CanvasRect child);

    internal abstract float HeightOf(CanvasRect child);

    /// <summary>Sets the positions of all children.</summary>
    internal void Arrange()
    {
        var version = CanvasWorld.Current.Version;
        if (_arrangedAt == version)
            return;
        _arrangedAt = version;
        ArrangeChildren();
    }

    private protected abstract void ArrangeChildren();

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        CanvasRect.LayoutChanged();
    }

    private protected int Count
    {
        get
        {
            int count = 0;
            foreach (var child in Transform.Children)
                if (child is CanvasRect { IsLeftOut: false })
                    count++;
            return count;
        }
    }
}

/// <summary>A row or a column. Axis 0 points to the right, axis 1 down.</summary>
public abstract class LineGroup : LayoutGroup
{
    private readonly int _axis;
    private bool _fillAcross;

    private protected LineGroup(int axis) => _axis = axis;

    /// <summary>Makes all children as high as the row, or as wide as the column.</summary>
    [Field]
    public bool FillAcross
    {
        get => _fillAcross;
        set => Set(ref _fillAcross, value);
    }

    private float Gap => Spacing[_axis];
    private float PaddingAlong => Padding[_axis] + Padding[_axis + 2];
    private float PaddingAcross => Padding[1 - _axis] + Padding[3 - _axis];

    private static float Size(CanvasRect rect, int axis) => axis == 0 ? rect.Width : rect.Height;

    private static float Own(CanvasRect rect, int axis) => axis == 0 ? rect.OwnWidth : rect.OwnHeight;

    internal override float ContentWidth => _axis == 0 ? Along : Across;
    internal override float ContentHeight => _axis == 1 ? Along : Across;

    private float Along
    {
        get
        {
            float sum = PaddingAlong + Gap * Math.Max(0, Count - 1);
            foreach (var child in Transform.Children)
                if (child is CanvasRect { IsLeftOut: false } rect)
                    sum += Own(rect, _axis);
            return sum;
        }
    }

    private float Across
    {
        get
        {
            float largest = 0;
            foreach (var child in Transform.Children)
                if (child is CanvasRect { IsLeftOut: false } rect)
                    largest = Math.Max(largest, Own(rect, 1 - _axis));
            return largest + PaddingAcross;
        }
    }

    internal override float WidthOf(CanvasRect child) => SizeOf(child, 0);

    internal override float HeightOf(CanvasRect child) => SizeOf(child, 1);

    private float SizeOf(CanvasRect child, int axis)
    {
        if (axis != _axis)
            return FillAcross || child.IsStretched(axis) ? Size(CanvasRect, axis) - PaddingAcross : Own(child, axis);
        if (child.Element is { Shrink: true })
            return Math.Max(0, Own(child, axis) - Math.Max(0, Along - Size(CanvasRect, axis)));
        if (child.Element is not { Grow: > 0 and var share })
            return Own(child, axis);
        // Growing children share the remaining space.
        float free = Size(CanvasRect, axis) - PaddingAlong - Gap * Math.Max(0, Count - 1),
            shares = 0;
        foreach (var other in Transform.Children)
            if (other is CanvasRect { IsLeftOut: false } rect)
                if (rect.Element is { Grow: > 0 and var part })
                    shares += part;
                else
                    free -= Own(rect, axis);
        return Math.Max(0, free * share / shares);
    }

    private protected override void ArrangeChildren()
    {
        var group = CanvasRect;
        float used = Gap * Math.Max(0, Count - 1);
        foreach (var child in Transform.Children)
            if (child is CanvasRect { IsLeftOut: false } rect)
                used += Size(rect, _axis);
        var (along, across) = _axis == 0 ? (Align.Across(), Align.Down()) : (Align.Down(), Align.Across());
        // The padding is in the order left, bottom, right, top. Positions start at the upper left corner.
        float startAlong = _axis == 0 ? Padding.X : Padding.W,
            startAcross = _axis == 0 ? Padding.W : Padding.X;
        float at = startAlong + Math.Max(0, Size(group, _axis) - PaddingAlong - used) * along;
        foreach (var child in Transform.Children)
            if (child is CanvasRect { IsLeftOut: false } rect)
            {
                float aside = startAcross + (Size(group, 1 - _axis) - PaddingAcross - Size(rect, 1 - _axis)) * across;
                rect.Slot = _axis == 0 ? new(at, aside) : new(aside, at);
                at += Size(rect, _axis) + Gap;
            }
    }
}

/// <summary>Arranges its children from left to right.</summary>
public sealed class HorizontalGroup() : LineGroup(0);

/// <summary>Arranges its children from top to bottom.</summary>
public sealed class VerticalGroup() : LineGroup(1);

/// <summary>Arranges its children in a grid of equal cells, starting at the upper left.</summary>
public sealed class GridGroup : LayoutGroup
{
    private Vector2 _cellSize = new(100);
    private int _columns;

    /// <summary>A width or height of 0 divides the available space equally.</summary>
    [Field]
    public Vector2 CellSize
    {
        get => _cellSize;
        set => Set(ref _cellSize, value);
    }

    /// <summary>0 for as many as fit.</summary>
    [Field]
    public int Columns
    {
        get => _columns;
        set => Set(ref _columns, value);
    }

    private float Room => CanvasRect.Width - Padding.X - Padding.Z;

    private int Across => Columns > 0 ? Columns : Math.Max(1, (int)((Room + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));

    private int Lines => (Count + Across - 1) / Across;

    private float CellWidth => CellSize.X > 0 ? CellSize.X : (Room + Spacing.X) / Across - Spacing.X;

    internal override float ContentWidth =>
        Padding.X + Padding.Z + (Columns > 0 ? Math.Min(Columns, Count) : Count) * (CellSize.X + Spacing.X) - (Count > 0 ? Spacing.X : 0);

    internal override float ContentHeight => Padding.Y + Padding.W + Lines * (CellSize.Y + Spacing.Y) - (Count > 0 ? Spacing.Y : 0);

    internal override float WidthOf(CanvasRect child) => CellWidth;

    internal override float HeightOf(CanvasRect child) => CellSize.Y;

    private protected override void ArrangeChildren()
    {
        int across = Across,
            i = 0;
        float width = CellWidth,
            used = Math.Min(across, Count) * (width + Spacing.X) - Spacing.X,
            left = Padding.X + Math.Max(0, Room - used) * Align.Across();
        foreach (var child in Transform.Children)
            if (child is CanvasRect { IsLeftOut: false } rect)
            {
                rect.Slot = new(left + i % across * (width + Spacing.X), Padding.W + i / across * (CellSize.Y + Spacing.Y));
                i++;
            }
    }
}

/// <summary>Sets the size of its object to that of its children, or of its label.</summary>
public sealed class FitContent : CanvasPart
{
    public bool Width = true;
    public bool Height = true;

    /// <summary>Added to the size of the content.</summary>
    public Vector2 Extra;

    /// <summary>The smallest size.</summary>
    public Vector2 Least;

    /// <summary>The largest size.</summary>
    public Vector2 Most = new(float.MaxValue);
}

/// <summary>The settings of a child within a group.</summary>
public sealed class LayoutElement : CanvasPart
{
    private float _preferredWidth = -1;
    private float _preferredHeight = -1;
    private float _grow;
    private bool _shrink;
    private bool _ignore;

    /// <summary>Negative for the object's own size.</summary>
    [Field]
    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Set(ref _preferredWidth, value);
    }

    [Field]
    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Set(ref _preferredHeight, value);
    }

    /// <summary>Its share of the remaining space.</summary>
    [Field]
    public float Grow
    {
        get => _grow;
        set => Set(ref _grow, value);
    }

    /// <summary>Makes this child smaller if the row or column has too little space. Only for one child of a group.</summary>
    [Field]
    public bool Shrink
    {
        get => _shrink;
        set => Set(ref _shrink, value);
    }

    /// <summary>The group ignores this child.</summary>
    [Field]
    public bool Ignore
    {
        get => _ignore;
        set => Set(ref _ignore, value);
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        CanvasRect.LayoutChanged();
    }
}

public static class Layout
{
    /// <summary>
    /// Computes the layout below a rectangle now. This is only needed for measuring its duration, because reading a size does it
    /// automatically.
    /// </summary>
    public static void Rebuild(CanvasRect rect)
    {
        rect.LayoutChanged();
        Settle(rect);
    }

    private static void Settle(CanvasRect rect)
    {
        _ = rect.LocalPosition;
        foreach (var child in rect.Children)
            if (child is CanvasRect below)
                Settle(below);
    }
}
