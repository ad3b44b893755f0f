namespace Korvanth.Vashmere.Markers;

/// <summary>A part of the display that the markers of places must not cross while it is visible.</summary>
public sealed class MarkerObstacle : CanvasPart
{
    private static readonly PerApp<List<MarkerObstacle>> _all = new(() => []);

    /// <summary>Everything that fades this part. Hidden views are transparent, but stay active.</summary>
    private CanvasGroup[]? _groups;

    /// <summary>Those whose objects are active.</summary>
    public static IReadOnlyList<MarkerObstacle> All => _all.Value;

    public bool IsVisible
    {
        get
        {
            _groups ??= GetComponentsInParents<CanvasGroup>(inactive: true);
            foreach (var group in _groups)
                if (group.Alpha <= 0)
                    return false;
            return true;
        }
    }

    protected override void OnEnabled() => _all.Value.Add(this);

    protected override void OnDisabled() => _all.Value.Remove(this);

    /// <summary>Returns the rectangle of this part in the coordinates of another one.</summary>
    public Rect GetAreaIn(CanvasRect other)
    {
        var rect = CanvasRect.Rect;
        var low = other.InverseTransformPoint(CanvasRect.TransformPoint(new(rect.Left, rect.Bottom, 0)));
        var high = other.InverseTransformPoint(CanvasRect.TransformPoint(new(rect.Right, rect.Top, 0)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
