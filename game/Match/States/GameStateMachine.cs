namespace Korvanth.Vashmere.Match;

/// <summary>
/// Moves all clients of a room through the states of a match. The master client decides when a state is over, and publishes the next one
/// with its properties. The other clients follow. A new master client continues from the published state.
/// </summary>
public sealed class GameStateMachine
{
    private static readonly Log _log = Log.GetLogger(nameof(GameStateMachine));

    private readonly Dictionary<byte, IGameStateHandler> _states = [];
    private readonly HashSet<byte> _unknown = [];
    private readonly StateRouter _router;
    private readonly IGameStateListener _listener;
    private bool _isOver;

    public GameStateMachine(StateRouter router, IGameStateListener listener)
    {
        ArgumentNullException.ThrowIfNull(router);
        ArgumentNullException.ThrowIfNull(listener);
        (_router, _listener) = (router, listener);
        _states[MatchStates.Terminal] = new TerminalState();
    }

    /// <summary>The current state, or null if the room has none yet.</summary>
    public IGameStateHandler? CurrentState { get; private set; }

    /// <summary>Adds a state, which must have a route. It replaces an earlier one with the same number.</summary>
    public void Register(IGameStateHandler state)
    {
        _router.EnsureRouted(state.Id);
        _states[state.Id] = state;
    }

    public void Bind(GameController match)
    {
        foreach (var state in _states.Values)
            state.Bind(match);
    }

    /// <summary>Runs until the match is over. After a reconnection, start it again to catch up with the room.</summary>
    public IEnumerator Run()
    {
        _isOver = false;
        while (!TryInit())
            yield return null;
        while (!_isOver)
        {
            var before = CurrentState!;
            Tick();
            if (_isOver)
                yield break;
            // A new state is updated at once.
            yield return CurrentState == before ? before.UpdateInterval : null;
        }
    }

    /// <summary>Updates the current state. Also called when the room has changed its state.</summary>
    public void Tick()
    {
        if (CurrentState == null)
            return;
        var room = PhotonNetwork.room!;
        if (PhotonNetwork.isMasterClient && room.GetRouteToGameStateId() is not 0 and var wanted)
            GoTo(wanted, isSilent: false);
        if (room.GetGameStateId() is var published && published != CurrentState.Id)
            GoTo(published, isSilent: PhotonNetwork.isMasterClient);
        if (CurrentState.Id == MatchStates.Terminal)
        {
            if (!_isOver)
                _listener.OnGameFinished();
            _isOver = true;
            return;
        }
        CurrentState.Update();
        if (PhotonNetwork.isMasterClient && CurrentState.IsFinished())
            GoTo(_router.Next(CurrentState.Id), isSilent: false);
    }

    private bool TryInit()
    {
        if (CurrentState != null)
            return true;
        // Anybody can open a room, also in a state that the mode does not have. It counts as none, or the match would never begin.
        // The master client may have left while this one was loading. Published again, the state would begin anew, with its clock.
        if (_states.TryGetValue(PhotonNetwork.room!.GetGameStateId(), out var published))
            GoTo(published, isSilent: true);
        else if (PhotonNetwork.isMasterClient)
            GoTo(_router.Next(0), isSilent: false);
        if (CurrentState == null)
            return false;
        _listener.OnGameInit();
        return true;
    }

    private void GoTo(byte id, bool isSilent)
    {
        if (_states.TryGetValue(id, out var state))
            GoTo(state, isSilent);
        else if (_unknown.Add(id))
            _log.Warning($"Can't change game state to {id}, is not found");
    }

    /// <param name="isSilent">Whether the room already has this state, so that it need not be published.</param>
    private void GoTo(IGameStateHandler next, bool isSilent)
    {
        var publishes = PhotonNetwork.isMasterClient && !isSilent;
        if (CurrentState is { } last)
        {
            if (publishes)
                PhotonNetwork.room!.SetCustomProperties(last.ExitProperties());
            // An exception in one state must not keep this client from entering the next.
            PhotonNetworkExtension.Safe(last.Exit);
        }
        CurrentState = next;
        if (publishes)
        {
            var published = next.Init();
            published.SetGameStateId(next.Id);
            published.SetRouteToGameStateId(0);
            PhotonNetwork.room!.SetCustomProperties(published);
        }
        PhotonNetworkExtension.Safe(next.Enter);
        _listener.OnGameStateChanged(next);
    }
}
