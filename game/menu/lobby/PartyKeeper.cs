using Korvanth.RpcSupport;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// Remembers the player's party, because the backend removes players who lose their connection. When everybody has lost it, the leader
/// creates the party again and invites the others, who accept without being asked.
/// </summary>
public sealed class PartyKeeper : Singleton<PartyKeeper>
{
    /// <summary>In seconds. The others may need a while to reconnect. Later invitations are new ones, and the player decides.</summary>
    private const float LongestWait = 60;

    private ZenkLobby? _party;
    private string? _expectedLeader;
    private double _expectedUntil;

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

    private void OnJoined(LobbyJoinedEventArgs _) => (_party, _expectedLeader) = (Lobbies.PresentLobby, null);

    private void OnLeft(LobbyLeftEventArgs _) => _party = null;

    private void OnKicked(PlayerKickedEventArgs e)
    {
        if (e.KickedPlayer?.IsLocal() == true)
            _party = null;
    }

    private void OnInvited(ReceivedInviteEventArgs e)
    {
        if (e.LobbyInvite.Friend.Id == _expectedLeader && Time.UnscaledNow < _expectedUntil && MainController.Instance != null)
            _ = Return(() => Lobbies.JoinLobby(e.LobbyInvite.LobbyId));
    }

    /// <summary>Takes the player back into the party that they had before the connection was lost.</summary>
    public async Task Return()
    {
        if (_party is not { } party || Lobbies.IsInLobby() || IsReturning)
            return;
        _party = null;
        if (await Return(() => Lobbies.JoinLobby(party.Id)))
            return;
        if (party.LobbyOwnerId == ZenkPlayerService.Instance!.Player!.Id)
            await Return(() => CreateAgain(party));
        else if (Lobbies.GetLobbyInvite(party.LobbyOwnerId) is { } invite)
            await Return(() => Lobbies.JoinLobby(invite.LobbyId));
        else
            (_expectedLeader, _expectedUntil) = (party.LobbyOwnerId, Time.UnscaledNow + LongestWait);
    }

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
            await Lobbies.InviteMemberToLobby(member.Id);
        foreach (var spectator in party.LobbySpectators)
            await Lobbies.InviteSpectatorToLobby(spectator.Id);
        // The page of the party first sets the usual mode.
        var end = Time.UnscaledNow + LongestWait;
        while (Lobbies.PresentLobby is { } lobby && !lobby.HasPlayOptions() && Time.UnscaledNow < end)
            await AsyncDialogs.NextFrame().AsTask();
        if (party.HasPlayOptions())
            await Lobbies.SetPlayOptions(party.GetPlayOptions());
    }
}
