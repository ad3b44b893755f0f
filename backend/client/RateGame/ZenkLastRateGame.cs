using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.RateGame;

/// <summary>The player's last answer to the request to rate the game. Null for empty texts.</summary>
public sealed class ZenkLastRateGame
{
    public int Rate { get; init; }
    public string? Message { get; init; }
    public string? InternalData { get; init; }
    public string? Context { get; init; }
    public bool DontAskLater { get; init; }
    public long TimestampAskLater { get; init; }
    public long Timestamp { get; init; }

    public bool IsRated => Rate > 0;
    public bool IsAskLater => TimestampAskLater > 0;
    public bool IsDontAskLater => DontAskLater;
}

/// <summary>A situation in which the player may be asked to rate the game.</summary>
public sealed record ZenkRateContext(string Id, string Data);

public sealed class ZenkRateGameResponse
{
    public int Rate { get; init; }
    public string? Message { get; init; }
    public string? InternalData { get; init; }
    public string? Context { get; init; }
    public long Timestamp { get; init; }
    public ZenkCurrencyAmount[]? RewardCurrencies { get; init; }
    public ZenkInventoryItem[]? RewardInventoryItems { get; init; }
}
