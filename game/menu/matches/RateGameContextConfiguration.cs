namespace Korvanth.Vashmere.Main.Matches;

/// <summary>The kind of good moment after which the player is asked.</summary>
public enum RateGameTrigger
{
    None = 0,
    GameFinished = 1,
    Reward = 2,
    OpenBox = 3,
    OpenCase = 4,
}

/// <summary>When the player may be asked to rate the game, as the backend says.</summary>
public sealed class RateGameContextConfiguration
{
    public RateGameTrigger Trigger;

    /// <summary>For rewards: which of them.</summary>
    public ItemGrantReason RewardType;

    /// <summary>How good the moment must be: a place, coins, or the rarity of a skin.</summary>
    public int Value;
    public int MinPlayGamesForNew;

    /// <summary>Milliseconds.</summary>
    public long AskLaterInterval;

    /// <summary>In percent.</summary>
    public int Probability;
}
