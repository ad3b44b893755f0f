using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.GameEvents.Events;

/// <summary>Levels of a pass were reached by other ways than a challenge, as by buying them.</summary>
public sealed class GamePassChangedEventArgs
{
    public string EventId { get; set; } = "";
    public int Points { get; set; }

    /// <summary>By the passes' ids.</summary>
    public Dictionary<string, int> Levels { get; set; } = [];
    public CurrencyAmount[] RewardCurrencies { get; set; } = [];
    public PlayerInventoryItem[] RewardInventoryItems { get; set; } = [];
}
