/*
 * Leads the players from a finished match to the next one. Init publishes a room id on the master
 * client, from which each client later derives the same room to create or join. When the time is
 * up, Update starts GoOn, which describes the next match from the old room, leaves it,
 * disconnects, and then enters the shared room or searches for another game. _status tells Update
 * whether that has begun, and tells CancelSearchOnExit whether there is a search to stop.
 */
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The last state of a match that is part of a chain: all who are still there meet in a new room, on the level for which they have
/// voted. After the last match of a chain everybody looks for a new one.
/// </summary>
public sealed class WaitForNextGameState(double seconds, int maxSessionId) : FinalGameState(seconds)
{
    private enum SearchStatus
    {
        None,
        InProgress,
        Canceled,
        Exception,
    }

    private static readonly Log _log = Log.GetLogger(typeof(WaitForNextGameState));

    private readonly CancellationTokenSource _cancellation = new();
    private WaitForNextGameView _view = null!;
    /// <summary>
    /// Leaves None when GoOn starts and never returns to it, so Update cannot start a second
    /// search, not even after a failure.
    /// </summary>
    private SearchStatus _status;

    public override byte Id => MatchStates.NextMatch;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _view = FinalHud.Instance!.Results.WaitForNextGameView;
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetNextRoomId(Guid.NewGuid().ToString());
        // Only public rooms can be continued. For another type this throws before the properties
        // are returned, so the new room id is not published.
        if (PhotonNetwork.room!.GetGameType() is not GameType.Public and var type)
            throw new InvalidOperationException($"Unsupported {type} expected {GameType.Public}");
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _view.SetTitle(Texts.Get("WaitForTheNextGame/Title"));
        _view.Show();
        // The routine's body runs only when it is first advanced, so it sees the status at the
        // time of the exit, not the one of now.
        GameManager.Instance.AddExitRoutine(CancelSearchOnExit());
    }

    public override void Update()
    {
        _view.SetTimeLeft(GetRemainingTime());
        // Asks the base class for the time, because the override here is always false. Nobody
        // awaits the task, so GoOn has to handle its failures itself.
        if (base.IsFinished() && _status == SearchStatus.None)
            _ = GoOn();
    }

    /// <summary>It ends with the scene.</summary>
    public override bool IsFinished() => false;

    // ---- the way to the next match ----

    private async Task GoOn()
    {
        _status = SearchStatus.InProgress;
        try
        {
            // Comes first because the room and the player list belong to the connection that is
            // closed below.
            var (region, next) = DescribeNextMatch(PhotonNetwork.room!);
            LeaveMatch();
            await MatchmakingManager.Disconnect();
            // SessionId is already one higher than that of the old room. With a maxSessionId of 3,
            // a room with id 1 leads to 2 and the players stay together; id 2 leads to 3, and each
            // client searches for itself.
            if (next.SessionId < maxSessionId)
                await MatchmakingManager.Instance.CreateOrJoin(region, next, null, _cancellation.Token);
            else
                await FindNewGame(region, next);
            GameManager.Instance.ReloadGame();
        }
        catch (OperationCanceledException)
        {
            _log.Debug("OnMatchmakingCanceled");
            // The token is cancelled only by CancelSearchOnExit, when an exit is already under
            // way, so Leave is not called here.
            _status = SearchStatus.Canceled;
        }
        catch (Exception failure)
        {
            // Nobody stays on the last screen of a match that is over.
            _log.Error(failure);
            _status = SearchStatus.Exception;
            var isConnectionLost = failure is PhotonConnectionFailedException;
            GameManager.Instance.Leave(Texts.Get(isConnectionLost ? "Common/ServerConnectionFailed" : "GameExitMessages/NoNextMatch"));
        }
    }

    private static (string Region, CreateOptions Match) DescribeNextMatch(Room room)
    {
        // Room name, level and session id come from shared room properties, so the clients agree
        // on them without further messages. ExpectedPlayers differs: each client lists the others
        // who are present now and leaves itself out.
        var next = new CreateOptions(GameModeLoader.LoadGameMode(room.GetGameMode()))
        {
            Levels = [LevelCatalog.GetLevel(room.ReadNextLevel())],
            ExpectedPlayers = [.. PhotonNetwork.playerList.Where(player => !player.IsLocal).Select(player => player.UserId!)],
            UserId = PhotonNetwork.player.UserId,
            PlayerName = PhotonNetwork.playerName,
            SandboxFilter = (SandboxFilter)room.GetSandboxFilter(),
            RoomName = room.GetNextRoomId(),
            SessionId = room.GetSessionId() + 1,
        };
        return (room.GetRegion(), next);
    }

    /// <summary>
    /// Takes over the mode, level and sandbox filter but not the room name, session id or expected
    /// players, so the search is not bound to the old group.
    /// </summary>
    private Task FindNewGame(string region, CreateOptions like)
    {
        _view.SetTitle(Texts.Get("Dialogs/FindingGame").ToUpperInvariant());
        var filter = new FindFilter(like.GameMode)
        {
            Levels = like.Levels,
            UserId = like.UserId,
            PlayerName = like.PlayerName,
            SandboxFilter = like.SandboxFilter,
            RecentlyStarted = true,
        };
        return MatchmakingManager.Instance.Find(region, filter, null, _cancellation.Token);
    }

    /// <summary>The old match ends here; its final screen stays until the next one loads.</summary>
    private void LeaveMatch()
    {
        PhotonNetwork.player.ClearAll();
        Match.RaiseGameExit();
        Match.SceneObject.SetActive(false);
        // Keeps network messages from reaching the deactivated match while the client disconnects.
        PhotonNetworkExtension.MessageListeners.Remove(Match);
        _view.HideTimeLeft();
    }

    private IEnumerator CancelSearchOnExit()
    {
        if (_status != SearchStatus.InProgress)
            yield break;
        _cancellation.Cancel();
        // Cancelling only asks the search to stop. The exit waits, frame by frame, until a catch
        // block in GoOn has changed the status.
        while (_status == SearchStatus.InProgress)
            yield return null;
    }
}
