using Korvanth.Vashmere.Missions.Configuration;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>The difficulties of a drill, as the range's screen lists them.</summary>
public sealed class ModeConfig : DataAsset
{
    [Field]
    public DifficultyConfig[] DifficultyConfigs { get; private set; } = [];
}

public sealed class DifficultyConfig
{
    public TrainingDifficulty type;
    public Difficulty defaultSettings = new();

    /// <summary>For whoever begins with a sniper rifle in hand.</summary>
    public Difficulty sniperSettings = new();
}

/// <summary>How one run is played. Times are in seconds.</summary>
public sealed class Difficulty
{
    /// <summary>Of a run against time.</summary>
    public int modeTime = 30;

    /// <summary>After this a dummy goes by itself; 0 for never.</summary>
    public float lifetime;

    /// <summary>All dummies of the run.</summary>
    public int targetsCount = 10;

    /// <summary>At the same time.</summary>
    public int aliveObjectsCount = 1;
    public float spawnDelay = 0.5f;

    /// <summary>How likely each path is, from the first to the last.</summary>
    public Curve SpawnPathCurve = Curve.One;

    /// <summary>Into so many bands the player's view is divided, from its middle to its edges.</summary>
    public int screenDivisionCount = 5;

    /// <summary>How likely a dummy appears in each band, from the middle to the edge.</summary>
    public Curve SpawnScreenZonesCurve = Curve.One;

    /// <summary>None for dummies that stand still.</summary>
    public DummyMovement? Movement;
}
