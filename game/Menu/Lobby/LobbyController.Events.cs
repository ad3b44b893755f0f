/*
 * Connects the party page to the lobby service and turns its events into refreshed views, chat
 * notices and cancelled searches. BindEvents and UnbindEvents register and remove the same
 * handlers, and _boundLobby tells whether they are registered. Most handlers refresh first and
 * then write a notice. OnNewPlayerJoined and OnLobbyOwnerChanged are virtual, and
 * ClanLobbyController extends them by calling the base version before its own role checks.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

// Handles the events that the backend sends to all members of the party. A search is cancelled when somebody joins or leaves.
public abstract partial class LobbyController
{
    private void BindEvents()
    {
        _log.Info($"BindEvents {GetType().Name}");
        // A lobby that is still bound means that the handlers are registered. They are removed
        // before they are added again, so that one event does not run a handler twice.
        if (_boundLobby != null)
        {
            _log.Error("BindEvent called twice");
            UnbindEvents();
        }
        _boundLobby = _lobbyService.PresentLobby;
        // True only for a lobby that exists and cannot be joined. Without a lobby it is false.
        _isClosed = _boundLobby is { Joinable: false };
        // Any listener added here needs its counterpart in UnbindEvents, or it would go on
        // reacting after the page has let go of the lobby.
        _lobbyService.NewPlayerJoinedEvent.AddListener(OnNewPlayerJoined);
        _lobbyService.NewPlayerInvitedEvent.AddListener(OnNewPlayerInvited);
        _lobbyService.PlayerLeftEvent.AddListener(OnPlayerLeft);
        _lobbyService.PlayerKickedEvent.AddListener(OnPlayerKickedEvent);
        _lobbyService.PlayerRefusedEvent.AddListener(OnPlayerRefused);
        _lobbyService.PlayerRevokedEvent.AddListener(OnPlayerRevoked);
        _lobbyService.LobbyOwnerChangedEvent.AddListener(OnLobbyOwnerChanged);
        _lobbyService.LobbyDataChangedEvent.AddListener(OnLobbyDataChanged);
        _lobbyService.LobbyTypeChangedEvent.AddListener(OnLobbyTypeChanged);
        _lobbyService.LobbyChatMessageEvent.AddListener(OnLobbyChatMessage);
        _lobbyService.LobbyJoinableChangedEvent.AddListener(OnLobbyJoinableChanged);
        _lobbyService.LobbyPhotonGameChangedEvent.AddListener(OnLobbyPhotonGameChanged);
        _lobbyService.LobbyMaxMembersChangedEvent.AddListener(OnLobbyMaxMembersChanged);
        _lobbyService.LobbyPlayerTypeChangedEvent.AddListener(OnLobbyPlayerTypeChanged);
        _lobbyService.NewSpectatorInvitedEvent.AddListener(OnNewSpectatorInvited);
        _lobbyService.NewSpectatorJoinedEvent.AddListener(OnNewSpectatorJoined);
    }

    private void UnbindEvents()
    {
        _log.Info($"UnbindEvents {GetType().Name}");
        // Clearing this lets the next BindEvents register the handlers without reporting a double
        // call.
        _boundLobby = null;
        _lobbyService.NewPlayerJoinedEvent.RemoveListener(OnNewPlayerJoined);
        _lobbyService.NewPlayerInvitedEvent.RemoveListener(OnNewPlayerInvited);
        _lobbyService.PlayerLeftEvent.RemoveListener(OnPlayerLeft);
        _lobbyService.PlayerKickedEvent.RemoveListener(OnPlayerKickedEvent);
        _lobbyService.PlayerRefusedEvent.RemoveListener(OnPlayerRefused);
        _lobbyService.PlayerRevokedEvent.RemoveListener(OnPlayerRevoked);
        _lobbyService.LobbyOwnerChangedEvent.RemoveListener(OnLobbyOwnerChanged);
        _lobbyService.LobbyDataChangedEvent.RemoveListener(OnLobbyDataChanged);
        _lobbyService.LobbyTypeChangedEvent.RemoveListener(OnLobbyTypeChanged);
        _lobbyService.LobbyChatMessageEvent.RemoveListener(OnLobbyChatMessage);
        _lobbyService.LobbyJoinableChangedEvent.RemoveListener(OnLobbyJoinableChanged);
        _lobbyService.LobbyPhotonGameChangedEvent.RemoveListener(OnLobbyPhotonGameChanged);
        _lobbyService.LobbyMaxMembersChangedEvent.RemoveListener(OnLobbyMaxMembersChanged);
        _lobbyService.LobbyPlayerTypeChangedEvent.RemoveListener(OnLobbyPlayerTypeChanged);
        _lobbyService.NewSpectatorInvitedEvent.RemoveListener(OnNewSpectatorInvited);
        _lobbyService.NewSpectatorJoinedEvent.RemoveListener(OnNewSpectatorJoined);
    }

    /// <summary>
    /// An override should call this version, since it updates the member list, writes the notice
    /// and stops a running search.
    /// </summary>
    protected virtual void OnNewPlayerJoined(NewPlayerJoinedEventArgs e)
    {
        RefreshMembers();
        AddNotice("Lobby/NewPlayerJoined", e.JoinedPlayer.Name);
        CancelMatchmaking();
    }

    private void OnNewPlayerInvited(NewPlayerInvitedEventArgs e)
    {
        RefreshPlayers();
        AddNotice("Lobby/NewPlayerInvited", e.InviteSender.Name, e.InvitedPlayer.Name);
    }

    private void OnPlayerLeft(PlayerLeftEventArgs e)
    {
        RefreshPlayers();
        // The event may come without a player, and then the notice gets null as the name.
        AddNotice("Lobby/PlayerLeft", e.LeftPlayer?.Name);
        CancelMatchmaking();
    }

    private void OnPlayerKickedEvent(PlayerKickedEventArgs e)
    {
        // A missing player compares as not true and is treated like somebody else who was kicked.
        if (e.KickedPlayer?.IsLocal() == true)
        {
            // The local player is out of the party, so the handlers are removed before the view is
            // refreshed. The return skips the notice and the cancelling, which concern those who
            // remain.
            UnbindEvents();
            RefreshView();
            Dialogs.Message(Texts.Get("Common/Attention"), Texts.Get("Lobby/YouHaveBeenKicked"));
            return;
        }
        RefreshPlayers();
        AddNotice("Lobby/PlayerKicked", e.KickInitiator?.Name, e.KickedPlayer?.Name);
        CancelMatchmaking();
    }

    private void OnPlayerRefused(PlayerRefusedEventArgs e)
    {
        RefreshPlayers();
        AddNotice("Lobby/PlayerRefused", e.RefusedPlayer?.Name);
    }

    private void OnPlayerRevoked(PlayerRevokedEventArgs e)
    {
        RefreshPlayers();
        AddNotice("Lobby/PlayerRevoked", e.InviteSender?.Name, e.RevokedPlayer?.Name);
    }

    private void OnLobbyPlayerTypeChanged(LobbyPlayerTypeChangedEventArgs e) => RefreshPlayers();

    private void OnNewSpectatorInvited(NewSpectatorInvitedEventArgs e) => RefreshPlayers();

    private void OnNewSpectatorJoined(NewSpectatorJoinedEventArgs e) => RefreshPlayers();

    protected virtual void OnLobbyOwnerChanged(LobbyOwnerChangedEventArgs e)
    {
        RefreshView();
        AddNotice("Lobby/OwnerWasChanged", e.Owner?.Name);
        // The others only see the new owner. The steps below change the lobby or its region and
        // are left to the owner's client.
        if (e.Owner?.IsLocal() != true)
            return;
        // Runs for any new local owner, before the region is settled.
        MakeJoinable();
        // Who has never chosen a region goes on with the party's.
        if (Regions.TryGetSelectedRegion() == null && ActiveLobby?.GetSearchingRegion() is { IsValid: true } region)
            AsyncDialogs.RunRoutine(Regions.SaveRegion(region));
        else
            SetSelectedRegion();
    }

    private void OnLobbyChatMessage(LobbyChatMessageEventArgs e)
    {
        // The message carries only the sender's id. If there is no active lobby, or the id is not
        // found in it, the message is not shown.
        if (ActiveLobby?.GetLobbyAny(e.LobbyMessage.SenderId) is { } sender)
            _lobbyChat.AddMessageLine(sender, e.LobbyMessage.Message);
    }

    private void OnLobbyDataChanged(LobbyDataChangedEventArgs e)
    {
        _log.Debug("OnLobbyDataChangedEvent " + string.Join(",", e.LobbyData.Keys));
        // One event can carry several changes, so the three tests are independent. New play
        // options also cancel the search, while a new region or badge only refreshes the view
        // here.
        if (e.IsPlayOptionsChanged())
        {
            RefreshLobbySettings();
            CancelMatchmaking();
            // The mode may have just become ranked in a party that is not public.
            // OnLobbyTypeChanged makes the same call for the opposite order of changes.
            NotifyRankedLobbyPrivate();
        }
        if (e.IsSearchingRegionChanged())
            RefreshLobbySettings();
        if (e.IsSomeMemberBadgeIdChanged())
            RefreshMembers();
    }

    private void OnLobbyTypeChanged(LobbyTypeChangedEventArgs e)
    {
        RefreshLobbySettings();
        RefreshSpectators();
        // A search that was started under the old type does not go on under the new one.
        CancelMatchmaking();
        NotifyRankedLobbyPrivate();
    }

    private void OnLobbyMaxMembersChanged(LobbyMaxMembersChangedEventArgs e) => RefreshMembers();

    /// <summary>Tells the party that its ranked match won't count, because only public parties play ranked matches.</summary>
    private void NotifyRankedLobbyPrivate()
    {
        // All three conditions are needed: a party that is not public, play options that are set,
        // and the ranked mode among them. HasPlayOptions is asked before GetPlayOptions reads
        // them. A public party, or a private one in another mode, gets no notice.
        if (
            ActiveLobby is { Type: not ZenkLobby.LobbyType.Public } lobby
            && lobby.HasPlayOptions()
            && lobby.GetPlayOptions().GameMode == ModeNames.RankedDefuse
        )
            AddNotice("Lobby/PublicToPrivateChange");
    }
}
