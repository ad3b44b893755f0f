using System.ComponentModel.DataAnnotations;

namespace Korvanth.Vashmere.Settings;

public enum QualityLvl
{
    Disabled = -1,
    VeryLow = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    VeryHigh = 4,
}

/// <summary>The values are samples per pixel.</summary>
public enum AntiAliasingLevel
{
    Disabled = 0,
    X2 = 2,
    X4 = 4,
    X8 = 8,
}

public enum AnisoLevel
{
    Disabled,
    X2,
    X4,
    X8,
    X16,
}

/// <summary>The stored video settings.</summary>
public sealed class VideoSettings
{
    public const float LeastBrightness = 0.7f;
    public const float MostBrightness = 1.5f;

    /// <summary>The general quality. Null lets the engine choose it for this computer.</summary>
    public QualityLevel? Picture;

    /// <summary>True for vertical synchronisation. <see cref="TargetFps"/> is then ignored.</summary>
    public bool HasVerticalSync = true;

    [Range(LeastBrightness, MostBrightness)]
    public float Brightness = 1;
    public QualityLvl ShaderDetail;
    public QualityLvl ModelDetail;
    public QualityLvl TextureDetail;
    public QualityLvl EffectDetail;

    /// <summary>Used only in matches.</summary>
    public QualityLvl ScreenResolution;
    public AntiAliasingLevel AntiAliasing;
    public AnisoLevel AnisoLevelValue;

    [Range(1, 1000)]
    public int TargetFps = 60;
}
