namespace Korvanth.Vashmere.Player;

/// <summary>The settings of the shadows under players.</summary>
public sealed class ShadowsSettings : DataAsset
{
    [Field]
    private int _maxCasters = 10;

    [Field]
    private ParticleEffect _shadowsParticleSystem = null!;

    [Field]
    private ShadowRenderData _renderData = new();

    public int MaxCasters => _maxCasters;
    public ParticleEffect ShadowsParticleSystem => _shadowsParticleSystem;
    public ShadowRenderData RenderData => _renderData;
}

public sealed class ShadowRenderData
{
    /// <summary>The greatest distance from the ground in metres.</summary>
    public float Distance;

    /// <summary>Not used.</summary>
    public float OpacityChangeCoeff;
    public Color Color = Color.Black;
    public bool DrawMain;

    /// <summary>The colour over the slope of the ground, from 0 (flat) to 1 (vertical).</summary>
    public Curve MainColorCurve = Curve.One;
    public float MainSize;
    public bool DrawFeet;

    // Both over the height of the foot. At 1 there is no ground.
    public Curve FeetSizeCurve = Curve.One;
    public Curve FeetOpacityCurve = Curve.One;
}
