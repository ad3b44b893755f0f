namespace Korvanth.Vashmere.Weapons;

/// <summary>How a flash blinds players, depending on their view and distance.</summary>
public sealed class FlashbangEffect
{
    /// <summary>The grenade has this effect.</summary>
    [Field]
    private bool _enabled;

    [Field]
    private Texture? _texture;

    [Field]
    private CurveByAngle[] _curvesByAngle = [];

    [Field]
    private Curve _distanceMultiplierCurve = Curve.One;

    [Field]
    private float _screenShotMultiplier = 1;

    public bool Enabled => _enabled;
    public Texture? Texture => _texture;

    /// <summary>Sorted by angle, the smallest first. The first matching curve is used.</summary>
    public CurveByAngle[] CurvesByAngle => _curvesByAngle;

    /// <summary>The strength, from the flash (0) to the edge (1).</summary>
    public Curve DistanceMultiplierCurve => _distanceMultiplierCurve;

    /// <summary>The opacity of the frozen picture after the white screen.</summary>
    public float ScreenShotMultiplier => _screenShotMultiplier;
}

/// <summary>How the sight returns, for one range of view angles.</summary>
public sealed class CurveByAngle
{
    [Field]
    private float _angle;

    [Field]
    private Curve _curve = Curve.One;

    [Field]
    private float _duration = 1;

    /// <summary>The largest angle between the view and the flash, in degrees.</summary>
    public float Angle => _angle;

    /// <summary>The opacity of the white screen, from the flash (0) to the end (1).</summary>
    public Curve Curve => _curve;

    /// <summary>In seconds.</summary>
    public float Duration => _duration;
}
