using Korvanth.Zenk.Common;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.GameEvents;

/// <summary>A season of the battle pass. Challenges earn points, and points raise the levels of its passes.</summary>
public sealed class ZenkGameEvent
{
    public string Id { get; set; } = "";
    public string Code { get; set; } = "";
    public long DateSince { get; set; }
    public long DateUntil { get; set; }

    /// <summary>From 1.</summary>
    public int CurrentDay { get; set; }
    public int DurationDays { get; set; }
    public ZenkGamePass[] GamePasses { get; set; } = [];
    public int Points { get; set; }

    public int DaysLeft => DurationDays - CurrentDay;
}

public sealed class ZenkGamePass(string id, string code, int keyItemDefinitionId, ZenkGamePassLevel[] gamePassLevels, int currentLevel)
{
    private readonly Dictionary<int, ZenkGamePassLevel> _gamePassLevelByLevel = gamePassLevels.ToDictionary(level => level.Level);

    public string Id { get; } = id;
    public string Code { get; } = code;

    /// <summary>Players with this item own the pass. 0 if everybody has it.</summary>
    public int KeyItemDefinitionId { get; } = keyItemDefinitionId;
    public ZenkGamePassLevel[] GamePassLevels { get; } = gamePassLevels;
    public int CurrentLevel { get; set; } = currentLevel;

    public ZenkGamePassLevel? GetGamePassLevel(int level) => _gamePassLevelByLevel.GetValueOrDefault(level);
}

public sealed class ZenkGamePassLevel
{
    public int Level { get; set; }
    public int MinPoints { get; set; }
    public ZenkRewardInfo Reward { get; set; } = new();
}

/// <summary>A mission of a season.</summary>
public sealed class ZenkGameChallenge
{
    public string Id { get; set; } = "";
    public string Code { get; set; } = "";

    /// <summary>0 if no pass is needed.</summary>
    public int KeyItemDefinitionId { get; set; }
    public string? Name { get; set; }
    public string? Description { get; set; }

    /// <summary>Defines what counts as progress.</summary>
    public string Action { get; set; } = "";
    public DayRange? DayRange { get; set; }

    /// <summary>"D" for a daily, "W" for a weekly mission.</summary>
    public string Type { get; set; } = "";
    public int EventPoints { get; set; }
    public int TargetPoints { get; set; }
    public int CurrentPoints { get; set; }
    public ZenkRewardInfo? Reward { get; set; }

    public bool IsCompleted() => CurrentPoints >= TargetPoints;
}
