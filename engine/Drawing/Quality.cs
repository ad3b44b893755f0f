using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

public enum QualityLevel
{
    /// <summary>For machines without a graphics card, and still the game.</summary>
    Low,
    Medium,
    High,
}

/// <summary>What this machine can afford. It begins at the level that holds 30 pictures a second.</summary>
public static class Quality
{
    private static readonly PerApp<QualitySettings> _settings = new(() => new QualitySettings());

    internal static QualitySettings Settings => _settings.Value;

    /// <summary>Sets everything else to what goes with it.</summary>
    public static QualityLevel Level
    {
        get => Settings.Level;
        set => Settings.Choose(value);
    }

    /// <summary>The finest level of detail that may be shown, 0 being the finest there is; the game chooses among it and the coarser ones.</summary>
    public static int MaxLod
    {
        get => Settings.MaxLod;
        set => Settings.MaxLod = Math.Max(0, value);
    }

    /// <summary>Longest side of a texture on the graphics card.</summary>
    public static int TextureLimit
    {
        get => Settings.TextureLimit;
        set => Settings.TextureLimit = Math.Max(16, value);
    }

    /// <summary>Samples per pixel that smooth edges: 0, 2, 4 or 8.</summary>
    public static int Samples
    {
        get => Settings.Samples;
        set =>
            Settings.Samples = value is 0 or 2 or 4 or 8
                ? value
                : throw new ArgumentOutOfRangeException(nameof(value), value, "0, 2, 4 or 8");
    }

    /// <summary>Pictures a second that are not exceeded; 0 for as many as there can be, or as the monitor shows.</summary>
    public static int TargetFps
    {
        get => Settings.TargetFps;
        set => Settings.TargetFps = Math.Max(0, value);
    }
}
