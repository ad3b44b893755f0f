using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.GameEvents;

/// <summary>The result of a mission's progress. Rewards are null if there are none.</summary>
public sealed class ZenkProgressChallengeResponse
{
    public bool Completed { get; set; }
    public int ChallengePoints { get; set; }
    public ZenkCurrencyAmount[]? ChallengeRewardCurrencies { get; set; }
    public ZenkInventoryItem[]? ChallengeRewardInventoryItems { get; set; }
    public int EventPoints { get; set; }

    /// <summary>By pass id.</summary>
    public Dictionary<string, int> Levels { get; set; } = [];
    public ZenkCurrencyAmount[]? EventRewardCurrencies { get; set; }
    public ZenkInventoryItem[]? EventRewardInventoryItems { get; set; }
}
