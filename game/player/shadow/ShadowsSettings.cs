namespace Korvanth.Vashmere.Player;

/// <summary>The darkness under players.</summary>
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
    /// <summary>Metres below which no ground is looked for.</summary>
    public float Distance;

    /// <summary>Nobody reads it.</summary>
    public float OpacityChangeCoeff;
    public Color Color = Color.Black;
    public bool DrawMain;

    /// <summary>Over the ground's tilt: 0 even, 1 upright.</summary>
    public Curve MainColorCurve = Curve.One;
    public float MainSize;
    public bool DrawFeet;

    // Both over the foot's height: 1 where no ground is left.
    public Curve FeetSizeCurve = Curve.One;
    public Curve FeetOpacityCurve = Curve.One;
}
