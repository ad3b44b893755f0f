using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

public enum QualityLevel
{
    /// <summary>For computers without a graphics card.</summary>
    Low,
    Medium,
    High,
}

/// <summary>The quality of the graphics. It starts with the level that reaches 30 frames per second.</summary>
public static class Quality
{
    private static readonly PerApp<QualitySettings> _settings = new(() => new QualitySettings());

    /// <summary>Raised after the engine has chosen another level, which has changed all settings.</summary>
    public static event Action? LevelPicked
    {
        add => Settings.LevelPicked += value;
        remove => Settings.LevelPicked -= value;
    }

    internal static QualitySettings Settings => _settings.Value;

    /// <summary>Changes all other settings to this level.</summary>
    public static QualityLevel Level
    {
        get => Settings.Level;
        set => Settings.Choose(value);
    }

    /// <summary>The level that was chosen by the player or the game. Null lets the engine find the best one for this computer.</summary>
    public static QualityLevel? Choice
    {
        get => Settings.Choice;
        set => Settings.Choose(value);
    }

    /// <summary>True if the engine has chosen a lower level than the first one, because this computer was too slow.</summary>
    public static bool IsLowered => Settings.IsLowered;

    /// <summary>The resolution of the world relative to the screen. On slow computers the engine lowers it.</summary>
    public static float WorldScale => Settings.WorldScale;

    /// <summary>The samples per pixel with which the engine begins on this computer, if nobody has chosen a level.</summary>
    public static int FirstSamples => QualitySettings.SamplesOf(Settings.First);

    /// <summary>The most detailed level of models that may be used. 0 is the highest.</summary>
    public static int MaxLod
    {
        get => Settings.MaxLod;
        set => Settings.MaxLod = Math.Max(0, value);
    }

    /// <summary>The longest side of a texture on the graphics card.</summary>
    public static int TextureLimit
    {
        get => Settings.TextureLimit;
        set => Settings.TextureLimit = Math.Max(16, value);
    }

    /// <summary>Samples per pixel for smooth edges: 0, 2, 4 or 8.</summary>
    public static int Samples
    {
        get => Settings.Samples;
        set =>
            Settings.Samples = value is 0 or 2 or 4 or 8
                ? value
                : throw new ArgumentOutOfRangeException(nameof(value), value, "0, 2, 4 or 8");
    }

    /// <summary>The highest frame rate. 0 for no limit, or for that of the monitor.</summary>
    public static int TargetFps
    {
        get => Settings.TargetFps;
        set => Settings.TargetFps = Math.Max(0, value);
    }
}
