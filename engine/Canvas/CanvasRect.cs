namespace Korvanth.Engine;

/// <summary>
/// The rectangle of an object on a canvas. Anchors attach it to parts of its parent. Sizes and positions are computed when they are read,
/// so they are always up to date, also in OnCreated and for hidden objects.
/// </summary>
public sealed partial class CanvasRect : Transform
{
    [Field]
    private Vector2 _anchorMin;

    [Field]
    private Vector2 _anchorMax = Vector2.One;

    [Field]
    private Vector2 _pivot = new(0.5f);

    [Field]
    private Vector2 _anchoredPosition;

    [Field]
    private Vector2 _sizeDelta;

    private readonly CanvasWorld _world = CanvasWorld.Current;
    private float _width,
        _height;

    private Vector2 _shift;

    // The version of the layout for each value.
    private long _widthOf = -1,
        _heightOf = -1,
        _placeOf = -1;

    // Other components of the object that affect the layout.
    private LayoutGroup? _group;
    private FitContent? _fit;
    private LayoutElement? _element;

    internal Label? Label { get; private set; }
    internal Canvas? Canvas { get; private set; }
    internal Mask? Mask { get; private set; }
    internal CanvasGroup? Fading { get; private set; }

    /// <summary>The graphics of this object in the order in which they were added.</summary>
    internal Graphic[] Graphics = [];
    internal LayoutGroup? Group => _group is { Enabled: true } ? _group : null;
    private FitContent? Fit => _fit is { Enabled: true } ? _fit : null;
    internal LayoutElement? Element => _element is { Enabled: true } ? _element : null;

    /// <summary>Called when a component was added to or removed from this object.</summary>
    internal void Know(Component part, bool here)
    {
        if (part is Graphic graphic)
            Graphics = here ? [.. Graphics, graphic] : [.. Graphics.Where(other => !ReferenceEquals(other, graphic))];
        switch (part)
        {
            case LayoutGroup group:
                _group = here ? group : null;
                break;
            case FitContent fit:
                _fit = here ? fit : null;
                break;
            case LayoutElement element:
                _element = here ? element : null;
                break;
            case Label label:
                Label = here ? label : null;
                break;
            case Canvas canvas:
                Canvas = here ? canvas : null;
                break;
            case Mask mask:
                Mask = here ? mask : null;
                break;
            case CanvasGroup fading:
                Fading = here ? fading : null;
                break;
        }
        LayoutChanged();
    }

    /// <summary>The upper left corner that the parent's group has assigned, from the parent's upper left corner.</summary>
    internal Vector2 Slot;

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point of the rectangle that <see cref="AnchoredPosition"/> refers to. Changing it moves the rectangle.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>The position of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            if (Above is not { Group: not null } above || IsLeftOut)
                return _anchoredPosition;
            var place = LocalPosition;
            return new Vector2(place.X, place.Y) - _shift - AnchorPoint(above);
        }
        set
        {
            // The position affects no other layout, so an object that moves every frame does not cause an update.
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            _placeOf = -1;
            Invalidate();
        }
    }

    /// <summary>The difference between the size and that of the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    /// <summary>The lower left corner relative to <see cref="AnchorMin"/>.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var max = OffsetMax;
            SizeDelta = max - value;
            AnchoredPosition = value + (max - value) * _pivot;
        }
    }

    /// <summary>The upper right corner relative to <see cref="AnchorMax"/>.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var min = OffsetMin;
            SizeDelta = value - min;
            AnchoredPosition = min + (value - min) * _pivot;
        }
    }

    /// <summary>The rectangle relative to its pivot.</summary>
    public Rect Rect => new(-Width * _pivot.X, -Height * _pivot.Y, Width, Height);

    /// <summary>In this order: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] WorldCorners
    {
        get
        {
            var (rect, world) = (Rect, WorldMatrix);
            return
            [
                Vector3.Transform(new(rect.Left, rect.Bottom, 0), world),
                Vector3.Transform(new(rect.Left, rect.Top, 0), world),
                Vector3.Transform(new(rect.Right, rect.Top, 0), world),
                Vector3.Transform(new(rect.Right, rect.Bottom, 0), world),
            ];
        }
    }

    /// <summary>Changes the width independently of the anchors.</summary>
    public void SetWidth(float width) =>
        SizeDelta = _sizeDelta with { X = width - (Above is { } above ? above.Width * (_anchorMax.X - _anchorMin.X) : 0) };

    public void SetHeight(float height) =>
        SizeDelta = _sizeDelta with { Y = height - (Above is { } above ? above.Height * (_anchorMax.Y - _anchorMin.Y) : 0) };

    /// <summary>Returns false if the point is outside of the rectangle. <paramref name="local"/> is relative to the pivot.</summary>
    public bool ScreenToLocal(Vector2 point, out Vector2 local)
    {
        var p = InverseTransformPoint(new(point, 0));
        local = new(p.X, p.Y);
        return Rect.Contains(local);
    }

    /// <summary>The offset by an animation. It does not affect the layout.</summary>
    internal Vector2 Shift
    {
        set
        {
            if (_shift == value)
                return;
            _shift = value;
            _placeOf = -1;
            Settle();
        }
    }

    public override Vector3 LocalPosition
    {
        get
        {
            Settle();
            return base.LocalPosition;
        }
        set
        {
            var at = new Vector2(value.X, value.Y) - _shift;
            AnchoredPosition = Above is { } above ? at - AnchorPoint(above) : at;
            if (base.LocalPosition != value)
                base.LocalPosition = value;
        }
    }

    internal CanvasRect? Above => Parent as CanvasRect;

    /// <summary>The parent's group ignores this object.</summary>
    internal bool IsLeftOut => !SceneObject.ActiveSelf || SceneObject.IsDoomed || Element is { Ignore: true };

    internal float Width
    {
        get
        {
            if (_widthOf == _world.Version)
                return _width;
            var width = WidthNow();
            _widthOf = _world.Version;
            return _width = width;
        }
    }

    internal float Height
    {
        get
        {
            if (_heightOf == _world.Version)
                return _height;
            var height = HeightNow();
            _heightOf = _world.Version;
            return _height = height;
        }
    }

    // Heights can depend on widths, as for wrapped text, but not vice versa. So both can be read in any order.
    private float WidthNow()
    {
        if (Above is not { } above)
            return Canvas is { World: false } ? _world.CanvasSize.X : _sizeDelta.X;
        if (above.Group is { } group && !IsLeftOut)
            return group.WidthOf(this);
        return Fit is { Width: true } ? ContentWidth : above.Width * (_anchorMax.X - _anchorMin.X) + _sizeDelta.X;
    }

    private float HeightNow()
    {
        if (Above is not { } above)
            return Canvas is { World: false } ? _world.CanvasSize.Y : _sizeDelta.Y;
        if (above.Group is { } group && !IsLeftOut)
            return group.HeightOf(this);
        return Fit is { Height: true } ? ContentHeight : above.Height * (_anchorMax.Y - _anchorMin.Y) + _sizeDelta.Y;
    }

    /// <summary>The preferred width. It never depends on the parent, which may be asking for it.</summary>
    internal float OwnWidth =>
        Element is { PreferredWidth: >= 0 and var wanted } ? wanted
        : Fit is { Width: true } ? ContentWidth
        : _anchorMin.X == _anchorMax.X ? _sizeDelta.X
        : Group != null || Label != null ? ContentWidth
        : 0;

    internal float OwnHeight =>
        Element is { PreferredHeight: >= 0 and var wanted } ? wanted
        : Fit is { Height: true } ? ContentHeight
        : _anchorMin.Y == _anchorMax.Y ? _sizeDelta.Y
        : Group != null || Label != null ? ContentHeight
        : 0;

    /// <summary>The anchors stretch the rectangle, and nothing else controls its size. Axis 0 is horizontal, 1 vertical.</summary>
    internal bool IsStretched(int axis) =>
        _anchorMin[axis] != _anchorMax[axis]
        && (Element == null || (axis == 0 ? Element.PreferredWidth : Element.PreferredHeight) < 0)
        && (Fit == null || !(axis == 0 ? Fit.Width : Fit.Height));

    private float ContentWidth
    {
        get
        {
            float needed = Group?.ContentWidth ?? Label?.NaturalWidth ?? LargestChild(static c => c.OwnWidth);
            return Fit is { } fit ? MathF.Min(MathF.Max(needed + fit.Extra.X, fit.Least.X), fit.Most.X) : needed;
        }
    }

    private float ContentHeight
    {
        get
        {
            float needed = Group?.ContentHeight ?? Label?.NaturalHeight(Width) ?? LargestChild(static c => c.OwnHeight);
            return Fit is { } fit ? MathF.Min(MathF.Max(needed + fit.Extra.Y, fit.Least.Y), fit.Most.Y) : needed;
        }
    }

    private float LargestChild(Func<CanvasRect, float> size)
    {
        float largest = 0;
        foreach (var child in Children)
            if (child is CanvasRect { IsLeftOut: false } rect)
                largest = Math.Max(largest, size(rect));
        return largest;
    }

    /// <summary>The origin of the anchored position, relative to the parent.</summary>
    private Vector2 AnchorPoint(CanvasRect above) =>
        (_anchorMin + (_anchorMax - _anchorMin) * _pivot - above._pivot) * new Vector2(above.Width, above.Height);

    private protected override void Settle()
    {
        if (_placeOf == _world.Version)
            return;
        _placeOf = _world.Version;
        Above?.Settle();
        var (place, before) = (PlaceNow() + _shift, base.LocalPosition);
        if (place.X != before.X || place.Y != before.Y)
            base.LocalPosition = new(place, before.Z);
    }

    private Vector2 PlaceNow()
    {
        if (Above is not { } above)
        {
            if (Canvas is not { World: false })
                return _anchoredPosition;
            if (LocalScale.X != _world.Scale)
                LocalScale = new(_world.Scale);
            return _world.CanvasSize * _world.Scale * _pivot;
        }
        if (above.Group is not { } group || IsLeftOut)
            return AnchorPoint(above) + _anchoredPosition;
        group.Arrange();
        return new(
            Slot.X + Width * _pivot.X - above.Width * above._pivot.X,
            above.Height * (1 - above._pivot.Y) - Slot.Y - Height * (1 - _pivot.Y)
        );
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        LayoutChanged();
    }

    internal void LayoutChanged() => _world.Version++;

    internal override void OrderChanged() => LayoutChanged();

    internal override Transform MakeLike() => new CanvasRect();

    internal static bool IsWantedBy(Type component) => typeof(CanvasPart).IsAssignableFrom(component) || component == typeof(CanvasRect);

    /// <summary>Converts an object and everything below it to rectangles.</summary>
    internal static void TakeOver(Transform place)
    {
        if (place is not CanvasRect)
        {
            var rect = new CanvasRect();
            var at = place.LocalPosition;
            rect.Replace(place);
            rect._anchoredPosition = new(at.X, at.Y);
            place = rect;
        }
        for (int i = 0; i < place.ChildCount; i++)
            TakeOver(place.GetChild(i));
    }
}
