using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>The difficulties of a drill in the order of the panel.</summary>
public sealed class ModeConfig : DataAsset
{
    [Field]
    public DifficultyConfig[] DifficultyConfigs { get; private set; } = [];
}

public sealed class DifficultyConfig
{
    public TrainingDifficulty type;
    public Difficulty defaultSettings = new();

    /// <summary>The settings for players who start with a sniper rifle.</summary>
    public Difficulty sniperSettings = new();
}

/// <summary>The settings of a run. Times are in seconds.</summary>
public sealed class Difficulty
{
    /// <summary>The length of a run against the clock.</summary>
    public int modeTime = 30;

    /// <summary>The time after which a dummy disappears. 0 for never.</summary>
    public float lifetime;

    /// <summary>The total number of dummies.</summary>
    public int targetsCount = 10;

    /// <summary>The number of dummies at the same time.</summary>
    public int aliveObjectsCount = 1;
    public float spawnDelay = 0.5f;

    /// <summary>The probability of each path, from the first to the last.</summary>
    public Curve SpawnPathCurve = Curve.One;

    /// <summary>The number of bands into which the view is divided, from its centre to its edges.</summary>
    public int screenDivisionCount = 5;

    /// <summary>The probability of each band, from the centre to the edge.</summary>
    public Curve SpawnScreenZonesCurve = Curve.One;

    /// <summary>The movement, or null for dummies that stand still.</summary>
    public DummyMovement? Movement;
}
