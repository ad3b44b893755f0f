namespace Korvanth.Vashmere.Controls;

/// <summary>How the surroundings darken and the dot lights up while an eye comes to a sight.</summary>
public sealed class CollimatorSightViewParams
{
    [Field]
    private Curve _backgroundFadeInCurve = new();

    [Field]
    private Curve _backgroundFadeOutCurve = new();

    [Field]
    private Curve _sightPointFadeInCurve = new();

    [Field]
    private float _backgroundAlpha;

    /// <summary>Shares of the full darkness, over the way of the eye; 1 is at the sight.</summary>
    public Curve BackgroundFadeInCurve => _backgroundFadeInCurve;
    public Curve BackgroundFadeOutCurve => _backgroundFadeOutCurve;
    public Curve SightPointFadeInCurve => _sightPointFadeInCurve;

    /// <summary>0 to 255.</summary>
    public float BackgroundAlpha => _backgroundAlpha;
}
