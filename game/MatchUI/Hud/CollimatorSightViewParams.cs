namespace Korvanth.Vashmere.Controls;

/// <summary>How the surroundings darken and the red dot appears while the player starts to aim.</summary>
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

    /// <summary>The darkness by the progress of aiming, both from 0 to 1.</summary>
    public Curve BackgroundFadeInCurve => _backgroundFadeInCurve;
    public Curve BackgroundFadeOutCurve => _backgroundFadeOutCurve;
    public Curve SightPointFadeInCurve => _sightPointFadeInCurve;

    /// <summary>From 0 to 255.</summary>
    public float BackgroundAlpha => _backgroundAlpha;
}
