namespace Korvanth.Vashmere.Weapons;

/// <summary>How a flash blinds a player, by the direction in which they looked and the distance.</summary>
public sealed class FlashbangEffect
{
    /// <summary>Whether the explosion blinds players.</summary>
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

    /// <summary>The effects by angle, sorted from the smallest to the largest. The first one that covers the angle is used.</summary>
    public CurveByAngle[] CurvesByAngle => _curvesByAngle;

    /// <summary>The strength by distance, from the flash (0) to the edge (1).</summary>
    public Curve DistanceMultiplierCurve => _distanceMultiplierCurve;

    /// <summary>The strength of the afterimage compared to the white screen.</summary>
    public float ScreenShotMultiplier => _screenShotMultiplier;
}

/// <summary>How the sight returns to a player who looked in a certain direction.</summary>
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

    /// <summary>The strength of the white over time, from the flash (0) to the end (1).</summary>
    public Curve Curve => _curve;

    /// <summary>In seconds.</summary>
    public float Duration => _duration;
}
