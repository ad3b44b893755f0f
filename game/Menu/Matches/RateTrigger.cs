using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Waits for an event after which the player may be asked to rate the game.</summary>
public abstract class RateTrigger(string contextId, RateGameContextConfiguration configuration) : IDisposable
{
    private Action? _unsubscribe;

    public string ContextId { get; } = contextId;
    public RateGameContextConfiguration Configuration { get; } = configuration;

    /// <summary>True from the event until the player has opened the play page.</summary>
    public bool Fired { get; set; }

    /// <summary>Returns null for a kind of event that this version does not know.</summary>
    public static RateTrigger? Create(string contextId, RateGameContextConfiguration configuration) =>
        configuration.Trigger switch
        {
            RateGameTrigger.GameFinished => new GameFinishedRateTrigger(contextId, configuration),
            RateGameTrigger.Reward => new RewardRateTrigger(contextId, configuration),
            RateGameTrigger.OpenBox => new OpenBoxRateTrigger(contextId, configuration),
            RateGameTrigger.OpenCase => new OpenCaseRateTrigger(contextId, configuration),
            _ => null,
        };

    protected void FireWhen<T>(Func<T, bool> isGood)
        where T : BaseEvent
    {
        EventPublisher.Subscribe<T>(OnEvent);
        _unsubscribe = () => EventPublisher.Unsubscribe<T>(OnEvent);

        void OnEvent(T e) => Fired |= isGood(e);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        GC.SuppressFinalize(this);
    }
}

/// <summary>The player has won a match and was among its best players.</summary>
public sealed class GameFinishedRateTrigger : RateTrigger
{
    public GameFinishedRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<MatchFinishedEvent>(e => e.IsWinner && e.Place >= 0 && e.Place < configuration.Value);
}

/// <summary>The player has received many coins at once.</summary>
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

/// <summary>The player has found a rare item in a box.</summary>
public sealed class OpenBoxRateTrigger : RateTrigger
{
    public OpenBoxRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<BoxOpenedEvent>(e => (int)e.Definition.GetSkinValue() >= configuration.Value);
}

/// <summary>The player has found a rare item in a case.</summary>
public sealed class OpenCaseRateTrigger : RateTrigger
{
    public OpenCaseRateTrigger(string contextId, RateGameContextConfiguration configuration)
        : base(contextId, configuration) => FireWhen<CaseOpenedEvent>(e => (int)e.Definition.GetSkinValue() >= configuration.Value);
}
