/*
 * Shows a waypoint as an upright marker with a caption while it is in view, and as an arrow
 * without one otherwise. The setters only choose targets for visibility: SetObjectDistance decides
 * whether the marker is shown, and OnFrame fades the canvas towards that. SetScreenPosition blends
 * between marker and arrow, so it has to be called repeatedly for the turn to finish.
 */
namespace Korvanth.Vashmere.Markers;

/// <summary>The marker of a waypoint: upright above its place or an arrow towards it.</summary>
public sealed class WaypointView : MarkerView
{
    /// <summary>How long it takes to fade and turn, in seconds.</summary>
    [Field]
    private float _smoothTime = 0.1f;

    [Field]
    private CanvasGroup _mainCanvasGroup = null!;

    /// <summary>The part that becomes the arrow.</summary>
    [Field]
    private Transform _marker = null!;

    [Field]
    private CanvasGroup _textHolder = null!;

    [Field]
    private Label _uiText = null!;

    [Field]
    private Label _symbolHolder = null!;

    [Field]
    private Graphic[] _coloredImages = [];

    private bool _isShown;
    /// <summary>
    /// 0 is the upright marker with its caption, 1 the full arrow.
    /// </summary>
    private float _arrowBlend;
    private float _arrowBlendVelocity;
    private float _alphaVelocity;

    public bool InView { get; set; }
    public bool ShowWhenNear { get; set; }
    public float HideDistance { get; set; }

    protected override void OnCreated() => _mainCanvasGroup.Alpha = 0;

    public override int GetPoolSize() => 1;

    /// <summary>
    /// Sets only the target, so that OnFrame can fade the marker out instead of cutting it off.
    /// </summary>
    public override void SetActive(bool active) => _isShown = active;

    protected override void OnFrame() =>
        _mainCanvasGroup.Alpha = Maths.SmoothDamp(_mainCanvasGroup.Alpha, _isShown ? 1 : 0, ref _alphaVelocity, _smoothTime);

    public override void SetScreenPosition(Vector3 position)
    {
        base.SetScreenPosition(position);
        _arrowBlend = Maths.SmoothDamp(_arrowBlend, InView ? 0 : 1, ref _arrowBlendVelocity, _smoothTime);
        _marker.LocalRotation = Maths.Slerp(Quaternion.Identity, GetArrowRotation(position), _arrowBlend);
        // The caption fades out as the arrow turns in, so it is not read at an angle.
        _textHolder.Alpha = 1 - _arrowBlend;
    }

    /// <summary>Returns the rotation of the arrow. It points away from the centre of the screen.</summary>
    private static Quaternion GetArrowRotation(Vector3 position)
    {
        var way = MarkerControls.Instance!.FromCenter(position);
        // The quarter turn makes straight down the zero rotation: a way of (0, -1) gives -90 + 90
        // = 0 degrees, and (1, 0) gives 0 + 90 = 90.
        return Maths.Euler(0, 0, (MathF.Atan2(way.Y, way.X) + MathF.PI / 2) * Maths.RadToDeg);
    }

    /// <summary>
    /// With a hide distance of 5, a waypoint at 5 or more is shown. At 3 it is hidden while in
    /// view, and shown out of view only if ShowWhenNear is set.
    /// </summary>
    public override void SetObjectDistance(float distance) => SetActive(distance >= HideDistance || !InView && ShowWhenNear);

    public void SetText(string? text)
    {
        // Without a caption the whole holder is switched off, and the label keeps its old text
        // unseen.
        _textHolder.SceneObject.SetActive(!string.IsNullOrEmpty(text));
        if (!string.IsNullOrEmpty(text))
            _uiText.Text = text;
    }

    public void SetColor(Color color)
    {
        foreach (var image in _coloredImages)
            image.Color = color;
    }

    public void SetSymbol(string symbol) => _symbolHolder.Text = symbol;

    public void SetTextColor(Color color) => _uiText.Color = _symbolHolder.Color = color;
}
