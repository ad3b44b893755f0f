namespace Korvanth.Vashmere.Settings;

/// <summary>Applies the video settings to the engine, and raises events for objects that have models or materials in several qualities.</summary>
public sealed class VideoSettingsManager : StoredSettings<VideoSettingsManager, VideoSettings>
{
    public event Action? ShaderDetailChanged;
    public event Action? ModelDetailChanged;
    public event Action? EffectDetailChanged;
    public event Action? AnisoLevelChanged;

    // The limits of the general quality. The detailed settings can only lower them.
    private int _largestTexture;
    private int _finestModels;

    /// <summary>The level of detail that all models have been told to use.</summary>
    private int _announcedModels;
    private bool _isResolutionScaled;

    public QualityLvl ShaderDetail => Settings.ShaderDetail;
    public QualityLvl EffectDetail => Settings.EffectDetail;
    public AnisoLevel AnisoLevelValue => Settings.AnisoLevelValue;

    protected override string BaseKey => "VideoSettings";

    protected override VideoSettings Defaults => CreateForThisComputer();

    /// <summary>The default settings, with the anti-aliasing that the engine chooses for this computer.</summary>
    public static VideoSettings CreateForThisComputer()
    {
        var settings = CreateDefault();
        settings.AntiAliasing = (AntiAliasingLevel)Quality.FirstSamples;
        return settings;
    }

    public static VideoSettings CreateDefault()
    {
        var detail =
            DeviceInfo.IsVeryLowMemoryDevice ? QualityLvl.Low
            : DeviceInfo.IsLowMemoryDevice ? QualityLvl.Medium
            : QualityLvl.High;
        return new()
        {
            ShaderDetail = detail,
            ModelDetail = detail,
            TextureDetail = detail,
            ScreenResolution = detail,
            EffectDetail = DeviceInfo.IsVeryLowMemoryDevice ? QualityLvl.Low : QualityLvl.Medium,
        };
    }

    protected override void OnLoaded()
    {
        if (Settings.Picture is { } picture)
            Quality.Level = picture;
        (_largestTexture, _finestModels) = (Quality.TextureLimit, Quality.MaxLod);
        _announcedModels = Quality.MaxLod;
        Apply(Settings);
        Quality.LevelPicked += KeepDetails;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Quality.LevelPicked -= KeepDetails;
    }

    public void Apply(VideoSettings settings)
    {
        SetPicture(settings.Picture);
        SetBrightness(settings.Brightness);
        SetModelDetail(settings.ModelDetail);
        SetShaderDetail(settings.ShaderDetail);
        SetTextureDetail(settings.TextureDetail);
        SetEffectDetail(settings.EffectDetail);
        SetAntiAliasing(settings.AntiAliasing);
        SetAnisoLevel(settings.AnisoLevelValue);
        SetScreenResolution(settings.ScreenResolution);
        SetTargetFps(settings);
    }

    public IEnumerator Save(VideoSettings settings)
    {
        Apply(settings);
        yield return Store();
        // After a change, the models and textures of the old quality are no longer needed.
        Assets.ReleaseUnused();
    }

    /// <summary>Sets the general quality, which limits the detailed settings.</summary>
    /// <param name="value">Null lets the engine choose.</param>
    public void SetPicture(QualityLevel? value)
    {
        if (Settings.Picture == value)
            return;
        Quality.Choice = Settings.Picture = value;
        KeepDetails();
    }

    /// <summary>Applies the detailed settings again after the general quality has changed them.</summary>
    private void KeepDetails()
    {
        (_largestTexture, _finestModels) = (Quality.TextureLimit, Quality.MaxLod);
        SetModelDetail(Settings.ModelDetail);
        SetTextureDetail(Settings.TextureDetail);
        SetAntiAliasing(Settings.AntiAliasing);
    }

    public void SetModelDetail(QualityLvl value)
    {
        Quality.MaxLod = Math.Max(_finestModels, LevelsDropped(value));
        var isNew = Change(ref Settings.ModelDetail, value) || _announcedModels != Quality.MaxLod;
        _announcedModels = Quality.MaxLod;
        if (isNew)
            ModelDetailChanged?.Invoke();
    }

    public void SetShaderDetail(QualityLvl value)
    {
        if (Change(ref Settings.ShaderDetail, value))
            ShaderDetailChanged?.Invoke();
    }

    public void SetTextureDetail(QualityLvl value)
    {
        var limit = _largestTexture >> TextureLevelsDropped(value);
        if (Quality.TextureLimit != limit)
            Quality.TextureLimit = limit;
        Settings.TextureDetail = value;
    }

    public void SetEffectDetail(QualityLvl value)
    {
        if (Change(ref Settings.EffectDetail, value))
            EffectDetailChanged?.Invoke();
    }

    public void SetAntiAliasing(AntiAliasingLevel value)
    {
        // On a slow computer the engine turns smooth edges off. They stay off until the player changes this setting.
        if (Change(ref Settings.AntiAliasing, value) || !Quality.IsLowered)
            Quality.Samples = (int)value;
    }

    public void SetAnisoLevel(AnisoLevel value)
    {
        if (Change(ref Settings.AnisoLevelValue, value))
            AnisoLevelChanged?.Invoke();
    }

    /// <summary>Sets the resolution. In a match it changes at once; in the menu it is used for the next match.</summary>
    public void SetScreenResolution(QualityLvl value)
    {
        Settings.ScreenResolution = value;
        if (_isResolutionScaled)
            UseScaledResolution();
    }

    public void SetTargetFps(VideoSettings settings)
    {
        (Settings.TargetFps, Settings.HasVerticalSync) = (settings.TargetFps, settings.HasVerticalSync);
        Screen.HasVerticalSync = settings.HasVerticalSync;
        Quality.TargetFps = settings.HasVerticalSync ? 0 : settings.TargetFps;
    }

    public void SetBrightness(float value) => Screen.Brightness = Settings.Brightness = value;

    /// <summary>Switches to the resolution for matches. Call it before the scene of the match is loaded.</summary>
    public void UseScaledResolution()
    {
        if (Device.HasResolutionSetting)
            Screen.Scale = ScaleOf(Settings.ScreenResolution);
        _isResolutionScaled = true;
        SetTextureDetail(Settings.TextureDetail);
    }

    /// <summary>The resolution of a match relative to the screen.</summary>
    public static float ScaleOf(QualityLvl resolution) =>
        resolution switch
        {
            <= QualityLvl.VeryLow => 0.4f,
            QualityLvl.Low => 0.6f,
            QualityLvl.Medium => 0.8f,
            _ => 1,
        };

    /// <summary>Switches to the full resolution for the menu.</summary>
    public void UseNativeResolution()
    {
        if (Device.HasResolutionSetting)
            Screen.Scale = 1;
        _isResolutionScaled = false;
        SetTextureDetail(Settings.TextureDetail);
    }

    private static bool Change<T>(ref T field, T value)
        where T : struct, Enum
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return true;
    }

    private static int LevelsDropped(QualityLvl value) =>
        value switch
        {
            QualityLvl.Disabled or QualityLvl.VeryLow => 3,
            QualityLvl.Low => 2,
            QualityLvl.Medium => 1,
            QualityLvl.High or QualityLvl.VeryHigh => 0,
            _ => throw new ArgumentOutOfRangeException(nameof(value), value, null),
        };

    // Devices with little memory use smaller textures in matches, because a match needs more memory than the menu.
    private static int TextureLevelsDropped(QualityLvl value)
    {
        var dropped = LevelsDropped(value);
        if (!PhotonNetwork.inRoom)
            return DeviceInfo.IsVeryLowMemoryDevice && value >= QualityLvl.High ? 1 : dropped;
        if (DeviceInfo.IsVeryLowMemoryDevice && value >= QualityLvl.Medium)
            return 2;
        return DeviceInfo.IsLowMemoryDevice && value >= QualityLvl.High ? 1 : dropped;
    }
}
