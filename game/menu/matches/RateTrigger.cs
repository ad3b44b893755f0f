using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Waits for one kind of good moment.</summary>
public abstract class RateTrigger(string contextId, RateGameContextConfiguration configuration)
{
    public string ContextId { get; } = contextId;
    public RateGameContextConfiguration Configuration { get; } = configuration;

    /// <summary>The moment has come, and the player has not been asked yet.</summary>
    public bool Fired { get; set; }

    /// <returns>None for a kind that this version does not know.</returns>
    public static RateTrigger? Create(string contextId, RateGameContextConfiguration configuration) =>
        configuration.Trigger switch
        {
            RateGameTrigger.GameFinished => new GameFinishedRateTrigger(contextId, configuration),
            RateGameTrigger.Reward => new RewardRateTrigger(contextId, configuration),
            RateGameTrigger.OpenBox => new OpenBoxRateTrigger(contextId, configuration),
            RateGameTrigger.OpenCase => new OpenCaseRateTrigger(contextId, configuration),
            _ => null,
        };

    /// <summary>For the rest of the process.</summary>
    protected void FireWhen<T>(Func<T, bool> isGood)
        where T : BaseEvent => EventPublisher.Subscribe<T>(e => Fired |= isGood(e));
}

/// <summary>A match won, among its best.</summary>
public sealed class GameFinishedRateTrigger : RateTrigger
{
    public GameFinishedRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<MatchFinishedEvent>(e => e.IsWinner && e.Place >= 0 && e.Place < configuration.Value);
}

/// <summary>Many coins at once.</summary>
public sealed class RewardRateTrigger : RateTrigger
{
    public RewardRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) =>
        FireWhen<ItemsGrantedEvent>(e =>
            e.Reason == configuration.RewardType
            && e.Result.Currencies.TryGetValue(RateGameManager.Coins, out var coins)
            && coins >= configuration.Value
        );
}

/// <summary>A rare thing out of a box.</summary>
public sealed class OpenBoxRateTrigger : RateTrigger
{
    public OpenBoxRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<BoxOpenedEvent>(e => (int)e.Definition.GetSkinValue() >= configuration.Value);
}

/// <summary>A rare thing out of a case.</summary>
public sealed class OpenCaseRateTrigger : RateTrigger
{
    public OpenCaseRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<CaseOpenedEvent>(e => (int)e.Definition.GetSkinValue() >= configuration.Value);
}
