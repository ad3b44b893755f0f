using Korvanth.RpcSupport;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// Brings the player back into their party after a lost connection, because the backend removes players who lose it. If everybody has lost
/// it, the leader creates the party again and invites the others, who accept without being asked. If the leader does not come back, the next
/// member does it. If several members do it at the same time, the one who was first in the old party leads the new one.
/// </summary>
public sealed class PartyKeeper : Singleton<PartyKeeper>
{
    /// <summary>The time for the others to reconnect, in seconds. The player decides about later invitations.</summary>
    private const float LongestWait = 90;

    /// <summary>The time in which a member can create the party again before the next one does it, in seconds.</summary>
    private const float SecondsForEach = 15;

    private static readonly Log _log = Log.GetLogger(nameof(PartyKeeper));

    private ZenkLobby? _party;

    /// <summary>The old party while its members create it again.</summary>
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

    private void OnInvited(ReceivedInviteEventArgs _) => AsyncDialogs.Forget(AcceptInvitation());

    /// <summary>Called when the party has changed. If the player has changed it, they no longer want the old one back.</summary>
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
        if (await TryEnter(() => Lobbies.JoinLobby(party.Id)))
            return;
        (_lost, _lostUntil) = (party, Time.UnscaledNow + LongestWait);
        await AcceptInvitation();
        var place = Array.FindIndex(GetOrder(party), id => id == ZenkPlayerService.Instance!.Player!.Id);
        if (place < 0)
            return;
        if (place > 0)
        {
            await Task.Delay(TimeSpan.FromSeconds(place * SecondsForEach), App.Current.Clock);
            if (MatchmakingManager.Instance.IsBusy)
                return; // The player has gone on alone.
        }
        if (IsStillWanted(party) && !Lobbies.IsInLobby())
            await TryEnter(() => CreateAgain(party));
        // An invitation may have arrived in the meantime.
        await AcceptInvitation();
    }

    /// <summary>Accepts the invitation of a member who comes before the leader of the player's current party.</summary>
    private async Task AcceptInvitation()
    {
        if (_lost is not { } party || !IsStillWanted(party) || Time.UnscaledNow > _lostUntil)
            return;
        var leader = Lobbies.PresentLobby?.LobbyOwnerId;
        var invite = GetOrder(party).TakeWhile(id => id != leader).Select(Lobbies.GetLobbyInvite).FirstOrDefault(invite => invite != null);
        if (invite == null)
            return;
        await TryEnter(async () =>
        {
            if (Lobbies.IsInLobby())
                await Lobbies.LeaveLobby();
            await Lobbies.JoinLobby(invite.LobbyId);
        });
    }

    private bool IsStillWanted(ZenkLobby party) => this != null && _lost == party && !IsReturning && MainController.Instance != null;

    /// <summary>The leader, then the other members.</summary>
    private static string[] GetOrder(ZenkLobby party) =>
        [party.LobbyOwnerId, .. party.LobbyMembers.Select(member => member.Id).Where(id => id != party.LobbyOwnerId)];

    private async Task<bool> TryEnter(Func<Task> enter)
    {
        IsReturning = true;
        try
        {
            await enter();
            // If the answer came at once, the listeners of the party's events have not been called yet.
            await Task.Yield();
            return true;
        }
        catch (Exception failure) when (failure is RpcException or ConnectionFailedException or AlreadyInLobbyException)
        {
            _log.Info("The party is gone: " + failure.Message);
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
        // The party's page first sets the default mode.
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
            _log.Info("A member could not be invited again: " + failure.Message);
        }
    }
}
