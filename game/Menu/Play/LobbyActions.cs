/*
 * Moves the player between menu, search, party and match. CreateFriendLobby, CreateClanLobby and
 * JoinLobby begin with IsStopped, which clears a match, a search and a party in that order;
 * JoinGame clears just the first two. StartGame keeps the room's name in _room and gives
 * OnMatchClosed to GameManager as the way back. When the match closes, Close updates the party,
 * loads the menu and leaves its task in _closing, which ConfirmLeaveGame awaits so that the next
 * step sees a settled party.
 */
using Korvanth.Rooms.Match;
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// Takes the player into parties and matches. Each action first ends what is in the way, such as a running match, search or party, and
/// asks the player before it does. The methods that ask return true if the player wants to stay where they are.
/// </summary>
public static class LobbyActions
{
    private const int MostMembers = 5;

    /// <summary>How long to retry while the server moves a place in the match from a bot to the player.</summary>
    private const float PlaceChangeSeconds = 10;

    /// <summary>
    /// The longest that Close waits for the party update before it opens the menu regardless.
    /// </summary>
    private static readonly TimeSpan _partyPatience = TimeSpan.FromSeconds(5);
    private static readonly Log _log = Log.GetLogger(nameof(LobbyActions));

    /// <summary>The name of the current match's room.</summary>
    private static readonly PerApp<string?> _room = new();
    /// <summary>
    /// The latest run of Close, which ConfirmLeaveGame awaits. Null until a match has closed.
    /// </summary>
    private static readonly PerApp<Task?> _closing = new();

    private static ZenkLobbyService Lobbies => ZenkLobbyService.Instance!;
    private static ZenkPlayer Player => ZenkPlayerService.Instance!.Player!;

    public static bool IsFriendLobby(ZenkLobby? lobby) => lobby?.Name == LobbyKeys.FriendLobby;

    public static bool IsClanLobby(ZenkLobby? lobby) => lobby?.Name == LobbyKeys.ClanLobby;

    /// <summary>
    /// False means that the caller may go on: no match was running, or the player has left it. True
    /// means that they did not leave.
    /// </summary>
    public static async Task<bool> ConfirmLeaveGame()
    {
        if (!GameManager.IsInGame)
            return false;
        if (!await GameManager.Instance.ConfirmAndLeaveAsync())
            return true;
        // Close may still be taking the player out of the party. Without this wait,
        // ConfirmSwitchLobby could find the old party and ask about leaving it.
        await (_closing.Value ?? Task.CompletedTask);
        // The next dialog has to wait for the menu, because dialogs of the match end with its scene.
        while (GameManager.IsInGame)
            await AsyncDialogs.NextFrame().AsTask();
        return false;
    }

    /// <summary>
    /// Ends a running search and leaves the party with it. Returns true only if the player
    /// declines; a failed stop is shown and still returns false, so the caller goes on.
    /// </summary>
    public static async Task<bool> StopMatchmakingFail()
    {
        // A search that is already ending needs no question, just time to finish.
        if (MatchSearch.IsEnding)
            await MatchSearch.Stop();
        if (!MatchSearch.IsRunning)
            return false;
        if (!await Ask("Matchmaking/MatchmakingAlreadyInProgress", "Matchmaking/DoYouWantStopIt"))
            return true;
        var progress = Dialogs.Show(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        progress.SetBackdropVisible(false);
        progress.Show();
        try
        {
            await MatchSearch.Stop();
            if (Lobbies.IsInLobby())
                await Lobbies.LeaveLobby();
        }
        catch (Exception failure)
        {
            Tell(failure, "Common/Error", Texts.Get("Dialogs/RequestFailed"));
        }
        finally
        {
            progress.IfAlive()?.Hide();
        }
        return false;
    }

    /// <summary>
    /// Leaves the current party to make room for another one. Without a party there is nothing to
    /// ask, and the result is false.
    /// </summary>
    public static async Task<bool> ConfirmSwitchLobby()
    {
        if (!Lobbies.IsInLobby())
            return false;
        if (!await Ask("Lobby/JoinAnotherLobby", "Lobby/ConfirmJoinAnotherLobby"))
            return true;
        await AsyncDialogs.AsyncComplete(Lobbies.LeaveLobby());
        return false;
    }

    /// <summary>Ends a search and leaves the party, because the player is going to play alone.</summary>
    public static async Task<bool> PrepareToPlay()
    {
        if (await StopMatchmakingFail())
            return true;
        // StopMatchmakingFail may have left the party already; then the second question is
        // skipped.
        if (!Lobbies.IsInLobby())
            return false;
        if (!await Ask("Common/Confirmation", "Lobby/ConfirmLeaveLobby"))
            return true;
        await AsyncDialogs.AsyncComplete(Lobbies.LeaveLobby());
        return false;
    }

    /// <summary>
    /// Stops at the first true, so after a refusal nothing further is ended. The party comes last
    /// because closing a match or stopping a search may already have left it, which spares the
    /// player that question.
    /// </summary>
    private static async Task<bool> IsStopped() => await ConfirmLeaveGame() || await StopMatchmakingFail() || await ConfirmSwitchLobby();

    private static Task<bool> Ask(string title, string message) => Dialogs.Ask(Texts.Get(title), Texts.Get(message));

    public static Task CreateFriendLobby() => CreateLobby(LobbyKeys.FriendLobby);

    public static Task CreateClanLobby() => CreateLobby(LobbyKeys.ClanLobby);

    private static async Task CreateLobby(string name)
    {
        if (await IsStopped())
            return;
        try
        {
            await AsyncDialogs.AwaitWithView(
                Dialogs.Show(Texts.Get("Lobby/CreatingLobby"), Texts.Get("Common/PleaseWait")),
                Lobbies.CreateLobby(name, ZenkLobby.LobbyType.Public, MostMembers, maxSpectators: 0)
            );
        }
        catch (Exception failure)
        {
            Tell(failure, "Common/Error", RpcErrorText.GetMessage(failure));
        }
    }

    public static async Task JoinLobby(string lobbyId)
    {
        if (await IsStopped())
            return;
        try
        {
            await AsyncDialogs.AwaitWithView(
                Dialogs.Show(Texts.Get("Lobby/JoiningLobby"), Texts.Get("Common/PleaseWait")),
                Lobbies.JoinLobby(lobbyId)
            );
        }
        catch (Exception failure)
        {
            // Three refusals get a text of their own; anything else falls back to RpcErrorText.
            var message = failure switch
            {
                LobbyIsFullRpcException => Texts.Get("Lobby/LobbyIsFull"),
                LobbyJoinRestrictedRpcException => Texts.Get("Lobby/LobbyJoinRestricted"),
                LobbyNotFoundRpcException => Texts.Get("Lobby/LobbyNotFound"),
                _ => RpcErrorText.GetMessage(failure),
            };
            Tell(failure, "Lobby/JoinFailed", message);
        }
    }

    public static async Task LeaveLobby()
    {
        if (await Ask("Lobby/LeaveLobby", "Lobby/ConfirmLeaveLobby"))
            await AsyncDialogs.AsyncComplete(Lobbies.LeaveLobby());
    }

    public static Task RefuseInvitation(string lobbyId) => AsyncDialogs.AsyncComplete(Lobbies.RefuseInvitationToLobby(lobbyId));

    /// <summary>
    /// The request is already made when ChangeParty is called, so that method only waits for it and
    /// reports its failure.
    /// </summary>
    public static Task InviteMember(string friendId) => ChangeParty(Lobbies.InviteMemberToLobby(friendId));

    public static Task InviteSpectator(string friendId) => ChangeParty(Lobbies.InviteSpectatorToLobby(friendId));

    public static Task ChangePlayerType(string playerId, LobbyPlayerType type) =>
        ChangeParty(Lobbies.ChangeLobbyPlayerType(playerId, type));

    private static async Task ChangeParty(Task request)
    {
        try
        {
            await AsyncDialogs.AwaitWithView(Dialogs.Show(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait")), request);
        }
        catch (BlockedPlayerRpcException failure)
        {
            Tell(failure, "Common/Error", Texts.Get("Friends/BlockedException"));
        }
        catch (Exception failure)
        {
            Tell(failure, "Lobby/JoinFailed", RpcErrorText.GetMessage(failure));
        }
    }

    /// <summary>Logs a failure and shows it to the player, except a lost connection: <c>ZenkManager</c> shows that.</summary>
    private static void Tell(Exception failure, string title, string message)
    {
        _log.Error(failure);
        if (failure is not ConnectionFailedException)
            Dialogs.Message(Texts.Get(title), message);
    }

    /// <summary>Follows a friend into their match. The player stays in the party.</summary>
    public static async Task JoinGame(ZenkPhotonGame photonGame, string gameVersion)
    {
        // The version strings have to be equal: 1.2.0 can't join 1.2.1. This is checked first, so
        // a mismatch costs the player neither their current match nor their search.
        if (ApplicationManager.Version != gameVersion)
        {
            Dialogs.Message(Texts.Get("Common/Error"), TextUtils.Format(Texts.Get("Common/IncompatibleVersion"), gameVersion));
            return;
        }
        // ConfirmSwitchLobby is not called here, so the party is kept. Only a running search
        // changes that, because StopMatchmakingFail leaves the party too.
        if (await ConfirmLeaveGame() || await StopMatchmakingFail())
            return;
        // This dialog stays until the match has replaced the menu.
        var joining = Dialogs.ShowProgress(Texts.Get("Lobby/JoiningGame"), Texts.Get("Common/PleaseWait"));
        try
        {
            await JoinRoom(photonGame.Region, new JoinOptions(photonGame.RoomId) { UserId = Player.Id, PlayerName = Player.Name });
            StartGame();
        }
        catch (Exception failure)
        {
            joining.IfAlive()?.Hide();
            _log.Error(failure);
            Dialogs.Message(Texts.Get("Lobby/JoinFailed"), GetJoinFailedText(failure));
        }
    }

    private static async Task JoinRoom(string region, JoinOptions options)
    {
        // Tries until the join succeeds or fails in a way that isn't retried. A PlaceChanging
        // refusal after 9 seconds leads to another try; one after 10 or more goes to JoinGame as a
        // failure. The time is checked only when a refusal arrives, so the last try may end later.
        for (var start = Time.UnscaledNow; ; )
            try
            {
                await MatchmakingManager.Instance.Join(region, options, null, default);
                return;
            }
            catch (PhotonJoinRoomException refusal)
                when (refusal.Code == (short)RefusalCode.PlaceChanging && Time.UnscaledNow - start < PlaceChangeSeconds) { }
            catch (PhotonJoinRoomException refusal) when (IsClosed(refusal))
            {
                _log.Debug(refusal);
                // Turns both kinds of closed match into one exception, for which GetJoinFailedText
                // has a single text.
                throw new PhotonGameClosedException();
            }
    }

    /// <summary>Whether the match is closed to everybody or only to this player.</summary>
    private static bool IsClosed(PhotonJoinRoomException refusal) =>
        refusal.Code == (short)RefusalCode.RoomClosed
        || refusal.Code == (short)RefusalCode.RefusedByRules && refusal.GetJoinErrorMsg()?.Code == MatchCodes.NotInvited;

    private static string GetJoinFailedText(Exception failure) =>
        failure switch
        {
            PhotonConnectionFailedException => Texts.Get("Common/ServerConnectionFailed"),
            PhotonGameClosedException => Texts.Get("Lobby/GameIsClosed"),
            PhotonJoinRoomException { Code: (short)RefusalCode.RoomFull } => Texts.Get("Lobby/GameIsFull"),
            PhotonJoinRoomException { Code: (short)RefusalCode.RoomNotFound } => Texts.Get("RpcException/MatchNotFoundRpcException"),
            _ => RpcErrorText.GetMessage(failure),
        };

    /// <summary>Loads the match of the room that the player has joined.</summary>
    public static void StartGame()
    {
        _log.Debug("StartGame");
        var clans = ZenkClanService.Instance!;
        var clan = clans.IsInClan() ? clans.GetClan() : null;
        var attributes = new PlayerAttributes(
            Player.Uid,
            TextUtils.CleanNickName(Player.Name),
            Player.Avatar?.Data,
            InventoryManager.Instance.GetEquippedBadgeId(),
            clan?.Tag ?? "",
            clan?.Name ?? "",
            isBot: false
        );
        // Kept now because Close needs the name after the match, when the room may already be
        // left.
        _room.Value = PhotonNetwork.room?.Name;
        CutSceneManager.Begin(() => GameManager.LoadGame(GameMissionContext.Current, attributes, OnMatchClosed));
        MatchSearch.HandOver();
    }

    /// <summary>Returns to the menu. The player leaves their party too, unless they have played the match to the end.</summary>
    /// <param name="errorMsg">Why the match threw the player out. Null if they left on their own.</param>
    public static void OnMatchClosed(bool gameFinished, string? errorMsg) => _closing.Value = Close(gameFinished, errorMsg);

    private static async Task Close(bool gameFinished, string? errorMsg)
    {
        // Set before the menu loads. An unfinished match leaves FinishedRoom as it was.
        if (gameFinished)
            RankedMatchmakingController.FinishedRoom = _room.Value;
        try
        {
            // Skipped without a ready connection. After five seconds WaitAsync throws a
            // TimeoutException, which is caught below; the request itself is not cancelled and may
            // still complete.
            if (ZenkPlayerApi.IsInitialized && ZenkPlayerApi.Instance.IsConnectedAndReady)
                await UpdateParty(gameFinished).WaitAsync(_partyPatience);
        }
        catch (Exception failure)
        {
            // The menu opens all the same. It shows the party as the backend knows it.
            _log.Error(failure);
        }
        Scenes.Load(MainController.SceneName, additive: false);
        if (errorMsg == null)
            return;
        // Gives the scene change a frame, since a dialog opened earlier could end with the match's
        // scene.
        await AsyncDialogs.NextFrame().AsTask();
        Dialogs.Message(Texts.Get("Common/Attention"), errorMsg);
    }

    private static async Task UpdateParty(bool gameFinished)
    {
        // After a finished match the owner makes the party joinable again, and other members
        // change nothing. After an unfinished one the player leaves, owner or not.
        if (gameFinished && Lobbies.IsLobbyOwner())
            await Lobbies.SetLobbyJoinableAsync(true);
        else if (!gameFinished && Lobbies.IsInLobby())
            await Lobbies.LeaveLobby();
    }
}
