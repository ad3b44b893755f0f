namespace Korvanth.Vashmere.Match;

/// <summary>Returns the state that follows each state of a mode. Routes are functions, so they can depend on the match.</summary>
public sealed class StateRouter
{
    private readonly Dictionary<byte, Func<byte>> _routes = [];

    private StateRouter(byte firstStateId) => FirstStateId = firstStateId;

    public byte FirstStateId { get; }

    public static StateRouter Create(byte firstStateId, Func<byte> next)
    {
        ArgumentNullException.ThrowIfNull(next, "router");
        return new StateRouter(firstStateId).Route(firstStateId, next);
    }

    public static StateRouter Create(byte firstStateId, byte next) => Create(firstStateId, () => next);

    public StateRouter Route(byte stateId, Func<byte> next)
    {
        _routes[stateId] = next;
        return this;
    }

    public StateRouter Route(byte stateId, byte next) => Route(stateId, () => next);

    /// <param name="currentId">The current state, or 0 before the first one.</param>
    public byte Next(byte currentId) => currentId == 0 ? FirstStateId : _routes[currentId]();

    public void EnsureRouted(byte stateId)
    {
        if (!_routes.ContainsKey(stateId))
            throw new InvalidOperationException($"GameState ({stateId}) not registered in routing");
    }
}
