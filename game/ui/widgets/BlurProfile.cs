namespace Korvanth.Vashmere.Common;

/// <summary>How strongly something is blurred.</summary>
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

    /// <summary>The picture is made smaller by 2 to this power before it is blurred.</summary>
    public int Downsample => _downsample;
    public float BlurSize => _blurSize;
    public int BlurIterations => _blurIterations;
    public BlurType BlurType => _blurType;
}

/// <summary>Which of the shader's two sets of passes is used.</summary>
public enum BlurType
{
    StandardGauss,
    SgxGauss,
}
