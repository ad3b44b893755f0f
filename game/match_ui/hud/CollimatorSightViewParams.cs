namespace Korvanth.Vashmere.Controls;

/// <summary>How the background darkens and the dot appears while the player raises a sight.</summary>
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

    /// <summary>The share of the full darkness. 1 is the end of the movement.</summary>
    public Curve BackgroundFadeInCurve => _backgroundFadeInCurve;
    public Curve BackgroundFadeOutCurve => _backgroundFadeOutCurve;
    public Curve SightPointFadeInCurve => _sightPointFadeInCurve;

    /// <summary>0 to 255.</summary>
    public float BackgroundAlpha => _backgroundAlpha;
}
