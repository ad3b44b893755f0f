using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.GameEvents.Events;

/// <summary>The level of a pass has changed without a challenge, for example by a purchase.</summary>
public sealed class GamePassChangedEventArgs
{
    public string EventId { get; set; } = "";
    public int Points { get; set; }

    /// <summary>By pass id.</summary>
    public Dictionary<string, int> Levels { get; set; } = [];
    public CurrencyAmount[] RewardCurrencies { get; set; } = [];
    public PlayerInventoryItem[] RewardInventoryItems { get; set; } = [];
}
