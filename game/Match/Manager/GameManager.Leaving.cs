using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Leaving a match, losing the connection and rejoining.</summary>
public sealed partial class GameManager
{
    private const float ReconnectSeconds = 20;

    private readonly List<IEnumerator> _exitRoutines = [];
    private DisconnectCause _disconnectCause;
    private Task? _leaving;

    /// <summary>A player who leaves the results, or loses the connection there, has played the match to its end.</summary>
    private bool HasResults => _controller!.CurrentStateId > MatchStates.LastOfMatch;

    /// <summary>Adds a routine that runs before the player leaves the room.</summary>
    public void AddExitRoutine(IEnumerator routine) => _exitRoutines.Add(routine);

    public void Leave(bool gameFinished) => _ = LeaveAsync(gameFinished, null);

    public void Leave(string error) => _ = LeaveAsync(false, error);

    /// <summary>Leaves the match. A second call returns the task of the first one.</summary>
    public Task LeaveAsync(bool gameFinished, string? error) => _leaving ??= Go(gameFinished, error);

    private async Task Go(bool gameFinished, string? error)
    {
        var wait = Dialogs.ShowProgress(Texts.Get("PauseMenu/ExitGame"), Texts.Get("Common/PleaseWait"));
        try
        {
            if (_controller != null)
            {
                _controller.RaiseGameExit();
                _controller.SceneObject.SetActive(false);
                // Stop handling the room's messages, because the player is leaving.
                PhotonNetwork.isMessageQueueRunning = false;
            }
            foreach (var routine in _exitRoutines)
                await routine.AsTask();
            // The room reserves a place after a lost connection, but not for a player who wants to leave.
            if (error == null && PhotonNetwork.inRoom && _controller is { KeepsPlaceOfLeavers: false })
                await PhotonAsync.LeaveRoomForGood();
            await PhotonAsync.Disconnect();
        }
        catch (Exception failure)
        {
            // Leave even if one of these routines has failed.
            _log.Error(failure, this);
        }
        PhotonNetwork.isMessageQueueRunning = true;
        _playerAttributes.Value = null;
        wait.IfAlive()?.Hide();
        StopLoadingMusic();
        NotifyExit(gameFinished, error);
    }

    public async void ConfirmAndLeave() => await ConfirmAndLeaveAsync();

    /// <summary>Leaves after the player has confirmed it. Returns whether they have.</summary>
    public async Task<bool> ConfirmAndLeaveAsync()
    {
        var dialog = _controller!.CreateExitDialog();
        await dialog.WaitForResult().AsTask();
        if (dialog.Result != Dialogs.Ok)
            return false;
        await LeaveAsync(HasResults, null);
        return true;
    }

    private static void NotifyExit(bool gameFinished, string? error)
    {
        SoundManager.Instance.StopAllMusic();
        _exitHandler.Value!(gameFinished, error);
    }

    /// <summary>Called when the player has been kicked by a vote.</summary>
    private void OnKicked(object? content, int senderId) => Leave(Texts.Get("Voting/YouHaveBeenKicked"));

    public override void OnConnectionFail(DisconnectCause cause)
    {
        AnalyticsEvents.SendGameDisconnect(cause);
        _disconnectCause = cause;
    }

    /// <summary>Tries to rejoin after a lost connection. The room reserves the player's place for a while.</summary>
    public async void Reconnect()
    {
        _log.Debug("Reconnect");
        _reconnectHud.Show(_disconnectCause, ReconnectSeconds);
        var isBack = await PhotonAsync.FindWayBack(ReconnectSeconds, isMessageQueueRunning: false, isGivenUp: () => _leaving != null);
        // The player may have left the match meanwhile.
        if (_leaving != null)
            return;
        _reconnectHud.Close();
        if (isBack)
            _controller!.StartStateMachine();
        PhotonNetwork.isMessageQueueRunning = true;
        if (isBack)
            _controller!.SpawnAfterReturn();
        else if (HasResults)
            Leave(gameFinished: true);
        else
            Leave(Texts.Get("GameExitMessages/ReconnectFailed"));
    }

    /// <summary>Passes the role of the master client to another player while the game is in the background.</summary>
    protected override void OnPaused(bool paused)
    {
        if (!paused || PhotonNetwork.connectionState != ConnectionState.Connected || !PhotonNetwork.inRoom || !PhotonNetwork.isMasterClient)
            return;
        HandOverMasterClient();
        PhotonNetwork.SendOutgoingCommands();
    }

    public void HandOverMasterClient()
    {
        if (PhotonNetwork.isMasterClient && PhotonNetwork.masterClient!.GetNext() is { } next)
            PhotonNetwork.SetMasterClient(next);
    }
}
