namespace Korvanth.Vashmere.Main.Matches;

/// <summary>The event after which the player may be asked to rate the game.</summary>
public enum RateGameTrigger
{
    None = 0,
    GameFinished = 1,
    Reward = 2,
    OpenBox = 3,
    OpenCase = 4,
}

/// <summary>When the player may be asked to rate the game. The backend sends these rules.</summary>
public sealed class RateGameContextConfiguration
{
    public RateGameTrigger Trigger;

    /// <summary>The kind of reward. Used only with <see cref="RateGameTrigger.Reward"/>.</summary>
    public ItemGrantReason RewardType;

    /// <summary>The limit for the event: the worst place, the fewest coins or the lowest rarity that counts.</summary>
    public int Value;
    public int MinPlayGamesForNew;

    /// <summary>How long to wait after "ask me later", in milliseconds.</summary>
    public long AskLaterInterval;

    /// <summary>The chance that the player is asked, in percent.</summary>
    public int Probability;
}
