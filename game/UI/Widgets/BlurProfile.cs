namespace Korvanth.Vashmere.Common;

/// <summary>The settings of a blur effect.</summary>
public sealed class BlurProfile : DataAsset
{
    [Field]
    private Shader? _blurShader;

    [Field]
    private int _downsample = 1;

    [Field]
    private float _blurSize = 3;

    [Field]
    private int _blurIterations = 2;

    [Field]
    private BlurType _blurType;

    public Shader? BlurShader => _blurShader;

    /// <summary>How often the picture's size is halved before it is blurred.</summary>
    public int Downsample => _downsample;
    public float BlurSize => _blurSize;
    public int BlurIterations => _blurIterations;
    public BlurType BlurType => _blurType;
}

/// <summary>Selects which passes of the blur shader are used.</summary>
public enum BlurType
{
    StandardGauss,
    SgxGauss,
}
