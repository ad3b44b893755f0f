namespace Korvanth.Engine.Drawing;

/// <summary>One client's quality. What costs most for what it shows goes first: smooth edges, then real shadows of moving things, then details.</summary>
internal sealed class QualitySettings
{
    private const float LowScale = 0.75f;

    public QualityLevel Level { get; private set; }
    public int Samples;
    public int TextureLimit;
    public int MaxLod;
    public int TargetFps;

    /// <summary>Size of the world's picture against the screen's; the interface stays sharp.</summary>
    public float WorldScale;

    /// <summary>Moving things throw shadows, and the level throws its own on them.</summary>
    public bool HasMovingShadows;

    /// <summary>Gloss, and a second look at each texture that hides its repeating.</summary>
    public bool HasDetail;
    public bool HasBloom;
    public int Anisotropy;

    /// <summary>Metres from which on coarse meshes do.</summary>
    public float Afar;

    /// <summary>By the game or its player; otherwise the engine finds it.</summary>
    public bool IsChosen { get; private set; }

    public QualitySettings() => Take(QualityLevel.High);

    public void Choose(QualityLevel level)
    {
        IsChosen = true;
        Take(level);
    }

    /// <summary>The last means of the weakest machines: a smaller picture of the world, under a sharp interface.</summary>
    /// <param name="load">Time of a frame against what it may take.</param>
    public void FitWorld(double load)
    {
        if (load > 1)
            WorldScale = MathF.Max(0.5f, WorldScale - 0.08f);
        else if (load < 0.7)
            WorldScale = MathF.Min(LowScale, WorldScale + 0.04f);
    }

    public void Pick(QualityLevel level)
    {
        if (!IsChosen)
            Take(level);
    }

    private void Take(QualityLevel level)
    {
        Level = level;
        var low = level == QualityLevel.Low;
        Samples = level == QualityLevel.High ? 4 : 0;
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
