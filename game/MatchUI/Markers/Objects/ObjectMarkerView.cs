namespace Korvanth.Vashmere.Markers;

/// <summary>A marker with the distance to its place. At the border of the screen, an arrow shows the direction.</summary>
public sealed class ObjectMarkerView : MarkerView
{
    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private Image _iconImage = null!;

    [Field]
    private Image _arrowImage = null!;

    [Field]
    private Color _highlightedColor = Color.White;

    [Field]
    private Label _distanceText = null!;

    /// <summary>The arrow. It points up in the layout and is rotated towards the place.</summary>
    [Field]
    private Transform _way = null!;

    private int _shownMetres = -1;
    private ObjectMarkerTrigger.MarkerVisuals? _visuals;

    /// <summary>The height of the marker on the screen in the last frame. Null if it had no object.</summary>
    public float? LastHeight { get; private set; }

    public override int GetPoolSize() => 5;

    /// <summary>Hides the marker at first.</summary>
    public override void SetActive(bool active) => (_canvasGroup.Alpha, LastHeight) = (0, null);

    public override void SetScreenPosition(Vector3 position)
    {
        base.SetScreenPosition(position);
        LastHeight = position.Y;
    }

    public override void SetObjectDistance(float distance)
    {
        base.SetObjectDistance(distance);
        _canvasGroup.Alpha = AlphaFactor;
        var metres = (int)MathF.Round(distance);
        if (metres == _shownMetres)
            return;
        _shownMetres = metres;
        _distanceText.Text = $"{metres} m";
    }

    public void SetVisuals(ObjectMarkerTrigger.MarkerVisuals visuals)
    {
        if (visuals == _visuals)
            return;
        _visuals = visuals;
        (_iconImage.Sprite, _iconImage.Color) = (visuals.IconSprite, visuals.IconColor);
        (_arrowImage.Sprite, _arrowImage.Color) = (visuals.ArrowSprite, visuals.ArrowColor);
        _highlightedColor = visuals.HighlightedColor;
        (AlphaDistancingCurve, SizeDistancingCutve) = (visuals.AlphaDistancingCurve, visuals.SizeDistancingCurve);
    }

    public void SetHighlighted(bool isHighlighted)
    {
        if (isHighlighted)
            _iconImage.Color = _arrowImage.Color = _highlightedColor;
    }

    /// <param name="direction">The direction on the screen, or null while the place itself is visible.</param>
    public void PointTo(Vector2? direction)
    {
        _way.SceneObject.SetActive(direction != null);
        if (direction is { } way)
            _way.LocalRotation = Maths.Euler(0, 0, MathF.Atan2(-way.X, way.Y) * Maths.RadToDeg);
        // Below the sign, the arrow would cover the distance.
        var isBelow = direction is { } down && -2 * down.Y > down.Length();
        var place = _distanceText.CanvasRect.AnchoredPosition;
        _distanceText.CanvasRect.AnchoredPosition = place with { Y = isBelow ? MathF.Abs(place.Y) : -MathF.Abs(place.Y) };
    }
}
