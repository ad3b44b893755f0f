namespace Korvanth.Vashmere.Controls;

/// <summary>
/// The crosshair: four arms around a dot, with the player's settings. Each arm has its own rotated parent, so that for all of them up is
/// away from the centre.
/// </summary>
public sealed class Crosshair : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(Crosshair));
    private static readonly Color _darkEdge = Color.Parse("#06110BC0");
    private static readonly Color _brightEdge = Color.Parse("#F4FFEFC8");

    [Field]
    private CanvasRect _topAccuracyPanel = null!;

    [Field]
    private CanvasRect _bottomAccuracyPanel = null!;

    [Field]
    private CanvasRect _rightAccuracyPanel = null!;

    [Field]
    private CanvasRect _leftAccuracyPanel = null!;

    [Field]
    private CanvasRect _centerPoint = null!;

    /// <summary>The arms: top, bottom, right, left.</summary>
    public CanvasRect[] Arms => field ??= [_topAccuracyPanel, _bottomAccuracyPanel, _rightAccuracyPanel, _leftAccuracyPanel];

    /// <summary>The settings that were applied last.</summary>
    public CrosshairSettings Settings { get; private set; } = new();

    public void ApplySettings(CrosshairSettings settings)
    {
        Settings = settings;
        foreach (var arm in Arms)
        {
            arm.SceneObject.SetActive(settings.LineEnabled);
            arm.AnchoredPosition = Vector2.Zero;
            arm.SizeDelta = new(settings.LineThickness, settings.LineLength);
            arm.Pivot = new(0.5f, -settings.LineOffset / settings.LineLength);
        }
        _centerPoint.SceneObject.SetActive(settings.IsPointEnabled);
        _centerPoint.AnchoredPosition = Vector2.Zero;
        _centerPoint.SizeDelta = new(settings.PointSize);
        Paint(settings.HexCode);
    }

    private void Paint(string hexCode)
    {
        if (!CrosshairSettings.TryParseColor(hexCode, out var color))
        {
            _log.Error($"Can't parse {hexCode}", this);
            return;
        }
        // Dark colours get a bright edge, and the others a dark one, so that the crosshair stands out from every wall.
        var isDark = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B < 0.5f;
        var edge = isDark ? _brightEdge : _darkEdge;
        foreach (var part in Arms.Append(_centerPoint))
        {
            part.GetComponent<Panel>()!.Color = color;
            part.Transform.Find("Edge")!.GetComponent<Panel>()!.Rim = edge.WithAlpha(edge.A * color.A);
        }
    }

    /// <summary>Moves the arms apart.</summary>
    /// <param name="distance">The distance from their normal position, in canvas units.</param>
    public void Spread(float distance)
    {
        foreach (var arm in Arms)
            arm.AnchoredPosition = new(0, distance);
    }
}
