namespace Korvanth.Vashmere.Player;

/// <summary>The look of the contact shadows under players.</summary>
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
    /// <summary>The largest distance to the ground, in metres, at which there is a shadow.</summary>
    public float Distance;

    /// <summary>Has no effect.</summary>
    public float OpacityChangeCoeff;
    public Color Color = Color.Black;
    public bool DrawMain;

    /// <summary>The colour by the slope of the ground, from 0 (flat) to 1 (vertical).</summary>
    public Curve MainColorCurve = Curve.One;
    public float MainSize;
    public bool DrawFeet;

    // Both curves depend on the height of the foot. 1 is the largest distance to the ground.
    public Curve FeetSizeCurve = Curve.One;
    public Curve FeetOpacityCurve = Curve.One;
}
