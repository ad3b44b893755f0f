namespace Korvanth.Engine.Drawing;

/// <summary>
/// The quality of one client. Lower levels first disable what costs most for its effect: smooth edges, then dynamic shadows, then details.
/// </summary>
internal sealed class QualitySettings
{
    private const float LowScale = 0.75f,
        LeastScale = 0.5f;

    public QualityLevel Level { get; private set; }
    public int Samples;
    public int TextureLimit;
    public int MaxLod;
    public int TargetFps;

    /// <summary>The resolution of the scene relative to the screen. The interface always has the full resolution.</summary>
    public float WorldScale;

    /// <summary>Dynamic objects cast and receive shadows.</summary>
    public bool HasMovingShadows;

    /// <summary>Gloss, and a second texture layer that hides repetitions.</summary>
    public bool HasDetail;
    public bool HasBloom;
    public int Anisotropy;

    /// <summary>The distance in metres from which simplified meshes are used.</summary>
    public float Afar;

    /// <summary>The level that the player or the game has chosen. Null lets the engine choose.</summary>
    public QualityLevel? Choice { get; private set; }

    /// <summary>The level with which the engine begins to look for the right one.</summary>
    public QualityLevel First = QualityLevel.High;

    /// <summary>Raised after the engine has chosen another level, which has changed all settings.</summary>
    public event Action? LevelPicked;

    /// <summary>The engine has chosen a lower level than the first one, because this computer was too slow.</summary>
    public bool IsLowered => Choice == null && Level < First;

    public QualitySettings() => Take(First);

    public void Choose(QualityLevel? level)
    {
        Choice = level;
        Take(level ?? First);
    }

    /// <summary>On the slowest computers, reduces the resolution of the scene but not of the interface.</summary>
    /// <param name="load">The duration of a frame divided by the allowed one.</param>
    public void FitWorld(double load)
    {
        if (load > 1)
            WorldScale = MathF.Max(LeastScale, WorldScale - 0.08f);
        else if (load < 0.7)
            WorldScale = MathF.Min(LowScale, WorldScale + 0.04f);
    }

    public void Pick(QualityLevel level)
    {
        if (Choice != null)
            return;
        Take(level);
        LevelPicked?.Invoke();
    }

    public static int SamplesOf(QualityLevel level) => level == QualityLevel.High ? 4 : 0;

    private void Take(QualityLevel level)
    {
        Level = level;
        var low = level == QualityLevel.Low;
        Samples = SamplesOf(level);
        TextureLimit = low ? 1024 : 4096;
        MaxLod = low ? 1 : 0;
        WorldScale = low ? LowScale : 1;
        HasMovingShadows = HasDetail = HasBloom = !low;
        Anisotropy = low ? 1 : 8;
        Afar = level switch
        {
            QualityLevel.Low => 3.5f,
            QualityLevel.Medium => 25,
            _ => 40,
        };
    }
}
