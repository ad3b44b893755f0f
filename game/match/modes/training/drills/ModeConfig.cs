using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>The difficulties of a drill.</summary>
public sealed class ModeConfig : DataAsset
{
    [Field]
    public DifficultyConfig[] DifficultyConfigs { get; private set; } = [];
}

public sealed class DifficultyConfig
{
    public TrainingDifficulty type;
    public Difficulty defaultSettings = new();

    /// <summary>Used if the player holds a sniper rifle.</summary>
    public Difficulty sniperSettings = new();
}

/// <summary>The settings of one difficulty. Times are in seconds.</summary>
public sealed class Difficulty
{
    /// <summary>The duration of a drill against time.</summary>
    public int modeTime = 30;

    /// <summary>A dummy disappears after this time. 0 for never.</summary>
    public float lifetime;

    /// <summary>The number of dummies.</summary>
    public int targetsCount = 10;

    /// <summary>How many dummies appear at the same time.</summary>
    public int aliveObjectsCount = 1;
    public float spawnDelay = 0.5f;

    /// <summary>The weight of each path, from the first to the last.</summary>
    public Curve SpawnPathCurve = Curve.One;

    /// <summary>Divides the player's view into bands from its centre to its edges.</summary>
    public int screenDivisionCount = 5;

    /// <summary>The weight of each band, from the centre to the edge.</summary>
    public Curve SpawnScreenZonesCurve = Curve.One;

    /// <summary>Null for dummies that stand still.</summary>
    public DummyMovement? Movement;
}
