using Korvanth.RpcSupport;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// Remembers the player's party, because the backend removes players who lose their connection. When everybody has lost it, the leader
/// creates the party again and invites the others, who accept without being asked. If the leader does not come back, the next member does
/// it. Should several members do it at the same time, all of them end up with the one who was first in the old party.
/// </summary>
public sealed class PartyKeeper : Singleton<PartyKeeper>
{
    /// <summary>In seconds. The others may need a while to reconnect. Later invitations are new ones, and the player decides.</summary>
    private const float LongestWait = 90;

    /// <summary>In seconds. How long each member leaves the party to the one before.</summary>
    private const float WaitForEach = 15;

    private ZenkLobby? _party;

    /// <summary>The party that the members are creating again.</summary>
    private ZenkLobby? _lost;
    private double _lostUntil;

    /// <summary>True while the player returns to their party. They stay on the page they were on.</summary>
    public bool IsReturning { get; private set; }

    private static ZenkLobbyService Lobbies => ZenkLobbyService.Instance!;

    protected override void Initialize()
    {
        _party = Lobbies.PresentLobby;
        Lobbies.LobbyJoinedEvent.AddListener(OnJoined);
        Lobbies.LobbyLeftEvent.AddListener(OnLeft);
        Lobbies.PlayerKickedEvent.AddListener(OnKicked);
        Lobbies.ReceivedInviteEvent.AddListener(OnInvited);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ZenkLobbyService.Instance is not { } lobbies)
            return;
        lobbies.LobbyJoinedEvent.RemoveListener(OnJoined);
        lobbies.LobbyLeftEvent.RemoveListener(OnLeft);
        lobbies.PlayerKickedEvent.RemoveListener(OnKicked);
        lobbies.ReceivedInviteEvent.RemoveListener(OnInvited);
    }

    private void OnJoined(LobbyJoinedEventArgs _)
    {
        _party = Lobbies.PresentLobby;
        ForgetLost();
    }

    private void OnLeft(LobbyLeftEventArgs _)
    {
        _party = null;
        ForgetLost();
    }

    private void OnKicked(PlayerKickedEventArgs e)
    {
        if (e.KickedPlayer?.IsLocal() == true)
            (_party, _lost) = (null, null);
    }

    private void OnInvited(ReceivedInviteEventArgs _) => AsyncDialogs.Forget(Follow());

    /// <summary>Whoever chooses another party, or none, is not taken out of it again.</summary>
    private void ForgetLost()
    {
        if (!IsReturning)
            _lost = null;
    }

    /// <summary>Takes the player back into the party that they had before the connection was lost.</summary>
    public async Task Return()
    {
        if (_party is not { } party || Lobbies.IsInLobby() || IsReturning)
            return;
        _party = null;
        if (await Return(() => Lobbies.JoinLobby(party.Id)))
            return;
        (_lost, _lostUntil) = (party, Time.UnscaledNow + LongestWait);
        await Follow();
        var place = Array.FindIndex(GetOrder(party), id => id == ZenkPlayerService.Instance!.Player!.Id);
        if (place < 0)
            return;
        if (place > 0)
        {
            await Task.Delay(TimeSpan.FromSeconds(place * WaitForEach), App.Current.Clock);
            if (MatchmakingManager.Instance.IsBusy)
                return; // The player has gone on alone.
        }
        if (IsWaitingFor(party) && !Lobbies.IsInLobby())
            await Return(() => CreateAgain(party));
        // An invitation may have arrived in the meantime.
        await Follow();
    }

    /// <summary>Accepts the invitation of a member who comes before the present leader.</summary>
    private async Task Follow()
    {
        if (_lost is not { } party || !IsWaitingFor(party) || Time.UnscaledNow > _lostUntil)
            return;
        var leader = Lobbies.PresentLobby?.LobbyOwnerId;
        var invite = GetOrder(party).TakeWhile(id => id != leader).Select(Lobbies.GetLobbyInvite).FirstOrDefault(invite => invite != null);
        if (invite == null)
            return;
        await Return(async () =>
        {
            if (Lobbies.IsInLobby())
                await Lobbies.LeaveLobby();
            await Lobbies.JoinLobby(invite.LobbyId);
        });
    }

    private bool IsWaitingFor(ZenkLobby party) => this != null && _lost == party && !IsReturning && MainController.Instance != null;

    /// <summary>The leader, then the other members.</summary>
    private static string[] GetOrder(ZenkLobby party) =>
        [party.LobbyOwnerId, .. party.LobbyMembers.Select(member => member.Id).Where(id => id != party.LobbyOwnerId)];

    private async Task<bool> Return(Func<Task> enter)
    {
        IsReturning = true;
        try
        {
            await enter();
            return true;
        }
        catch (Exception failure) when (failure is RpcException or ConnectionFailedException or AlreadyInLobbyException)
        {
            EngineLog.Info("The party is gone: " + failure.Message);
            return false;
        }
        finally
        {
            IsReturning = false;
        }
    }

    private static async Task CreateAgain(ZenkLobby party)
    {
        await Lobbies.CreateLobby(party.Name, party.Type, party.MaxMembers, party.MaxSpectators);
        foreach (var member in party.LobbyMembers.Where(member => !member.IsLocal()))
            await TryInvite(Lobbies.InviteMemberToLobby(member.Id));
        foreach (var spectator in party.LobbySpectators)
            await TryInvite(Lobbies.InviteSpectatorToLobby(spectator.Id));
        // The page of the party first sets the usual mode.
        var end = Time.UnscaledNow + LongestWait;
        while (Lobbies.PresentLobby is { } lobby && !lobby.HasPlayOptions() && Time.UnscaledNow < end)
            await AsyncDialogs.NextFrame().AsTask();
        if (party.HasPlayOptions())
            await Lobbies.SetPlayOptions(party.GetPlayOptions());
    }

    /// <summary>The others are invited even if the backend refuses one invitation.</summary>
    private static async Task TryInvite(Task invitation)
    {
        try
        {
            await invitation;
        }
        catch (RpcException failure)
        {
            EngineLog.Info("A member could not be invited again: " + failure.Message);
        }
    }
}
