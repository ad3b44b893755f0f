/*
 * Every action here pairs IsAvailable, a quick check against the party that the client holds at
 * that moment, with an Execute that hands the work to the screens or to ZenkLobbyService. The
 * invite actions create a party when there is none and then read it again before they invite.
 * Actions reserved for the owner derive from LobbyOwnerAction, which does the common checks and
 * leaves the state of the friend to its subclasses. The party comes from OwnParty.Current, which
 * may change between check and execution, so neither step can rely on what the other saw.
 */
using Korvanth.Rooms.Match;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Actions;

// Actions for parties: inviting and joining other players, and for the owner moving and removing them.

public sealed class InviteFriendToLobbyAction() : FriendAction(FriendActionKind.InviteFriendToLobby, "FriendActions/InviteToLobby")
{
    /// <summary>
    /// &amp;&amp; binds tighter than ||, so without a party the action is available at once. With
    /// one, all three conditions must hold: a joinable party that is not the clan's is still
    /// refused for a friend who is already a member.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        OwnParty.Current is not { } lobby || lobby.Joinable && !OwnParty.IsOfClan(lobby.Name) && !lobby.IsLobbyMember(friend);

    public override async Task Execute(ZenkFriend friend)
    {
        if (OwnParty.Current == null)
            await Screens.CreateFriendLobby();
        // Read again on purpose: this sees the party that was just created, and sends no
        // invitation if there still is none.
        if (OwnParty.Current != null)
            await Screens.InviteToLobby(friend.Id);
    }
}

public sealed class InviteClanMemberToLobbyAction() : FriendAction(FriendActionKind.InviteClanMemberToLobby, "FriendActions/InviteToLobby")
{
    /// <summary>
    /// The parentheses make clan membership a condition in both cases, with or without a party. A
    /// party of the clan is allowed here, unlike in InviteFriendToLobbyAction.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        (OwnParty.Current is not { } lobby || lobby.Joinable && !lobby.IsLobbyMember(friend))
        && ZenkClanService.Instance!.IsInMyClan(friend.Id);

    public override async Task Execute(ZenkFriend friend)
    {
        if (OwnParty.Current == null)
            await Screens.CreateClanLobby();
        if (OwnParty.Current != null)
            await Screens.InviteToLobby(friend.Id);
    }
}

public sealed class InviteAsSpectatorToLobbyAction() : FriendAction(FriendActionKind.InviteAsSpectatorToLobby, "Lobby/InviteAsSpectator")
{
    /// <summary>
    /// The pattern does not match null, so a party must already exist. It also has to be joinable
    /// and not public.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        OwnParty.Current is { Type: not ZenkLobby.LobbyType.Public, Joinable: true } lobby && !lobby.IsLobbyMember(friend);

    public override async Task Execute(ZenkFriend friend)
    {
        // IsAvailable requires a party, so after a successful check this only runs if the party
        // has ended since.
        if (OwnParty.Current == null)
            await Screens.CreateFriendLobby();
        if (OwnParty.Current != null)
            await Screens.InviteSpectatorToLobby(friend.Id);
    }
}

public sealed class JoinGameOrLobbyAction() : FriendAction(FriendActionKind.JoinGameOrLobby, "FriendActions/JoinGameOrLobby")
{
    public override bool IsAvailable(ZenkFriend friend)
    {
        var place = friend.PlayInGame;
        // A running game takes precedence over a party, and Execute tests them in the same order.
        // If PlayInGame is null, this and the next check both see null, and the result is false.
        if (place?.PhotonGame is { } room)
            return CanFollow(friend, room.RoomId);
        // Also refuses the party that the player is already in. Past this line, place cannot be
        // null.
        if (string.IsNullOrEmpty(place?.LobbyId) || OwnParty.Current?.Id == place.LobbyId)
            return false;
        // For a party of the clan, membership in the clan replaces friendship: a clan member who
        // is not a friend can be followed there, but not into another party.
        return OwnParty.IsOfClan(place.LobbyName) ? ZenkClanService.Instance!.IsInMyClan(friend.Id) : IsFriend(friend);
    }

    public override Task Execute(ZenkFriend friend)
    {
        // PlayInGame is read again, because the friend may have left since the menu opened. Then
        // there is nothing to join and nothing is shown.
        if (friend.PlayInGame is not { } place)
            return Task.CompletedTask;
        if (place.PhotonGame != null)
            return Screens.JoinGame(place.PhotonGame, place.GameVersion);
        // Only a recent ranked clan match combined with a party of the clan stops the player. If
        // either is missing, the party is joined. LobbyId is not tested here and relies on
        // IsAvailable.
        if (!OwnParty.IsOfClan(place.LobbyName) || !Screens.HasRecentClanRankedMatch)
            return Screens.JoinLobby(place.LobbyId!);
        Screens.ShowMessage(
            "Common/Warning",
            Screens.CanRejoin ? "ClanMatchmaking/YouShouldReconnectToLastMatch" : "ClanMatchmaking/YouShouldWaitForFinishLastMatch"
        );
        return Task.CompletedTask;
    }

    private static bool IsFriend(ZenkFriend friend) => friend.Relationship == RelationshipStatus.Friend;

    // Nobody can follow a friend into a ranked match from matchmaking. Private matches are open.
    private static bool CanFollow(ZenkFriend friend, string roomId)
    {
        if (Logger.LogDebug)
            Logger.Debug("Join " + roomId);
        // Both parts must occur in the room id to block it. An id that has the ranked mode name
        // but not FoundMatch.IdPrefix can still be followed.
        return IsFriend(friend)
            && !Screens.IsInMatch(roomId)
            && !(roomId.Contains(ModeNames.RankedDefuse) && roomId.Contains(FoundMatch.IdPrefix));
    }
}

/// <summary>
/// Sends the same request as KickSpectatorAction. The two differ only in the list that the friend
/// must be on, so a menu can offer the one that fits.
/// </summary>
public sealed class KickLobbyMemberAction() : LobbyOwnerAction(FriendActionKind.KickLobbyMember, "FriendActions/KickLobbyMember")
{
    public override Task Execute(ZenkFriend friend) => Kick(friend);

    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) => lobby.IsLobbyMember(friend);
}

public sealed class KickSpectatorAction() : LobbyOwnerAction(FriendActionKind.KickSpectator, "FriendActions/KickLobbyMember")
{
    public override Task Execute(ZenkFriend friend) => Kick(friend);

    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) => lobby.IsLobbySpectator(friend);
}

/// <summary>
/// Shares its request with RevokeSpectatorInviteAction, and again only the check tells a member's
/// invitation from a spectator's.
/// </summary>
public sealed class RevokeLobbyInviteAction() : LobbyOwnerAction(FriendActionKind.RevokeLobbyInvite, "FriendActions/RevokeLobbyInvite")
{
    public override Task Execute(ZenkFriend friend) => Revoke(friend);

    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) => lobby.IsMemberInvited(friend);
}

public sealed class RevokeSpectatorInviteAction() : LobbyOwnerAction(FriendActionKind.RevokeSpectatorInvite, "Lobby/RevokeSpectatorInvite")
{
    public override Task Execute(ZenkFriend friend) => Revoke(friend);

    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) => lobby.IsSpectatorInvited(friend);
}

public sealed class ChangeLobbyMemberTypeToSpectatorAction()
    : LobbyOwnerAction(FriendActionKind.ChangeLobbyMemberTypeToSpectator, "Lobby/ChangeMemberTypeToSpectator")
{
    public override Task Execute(ZenkFriend friend) => Screens.ChangeLobbyPlayerType(friend.Id, LobbyPlayerType.Spectator);

    /// <summary>
    /// The friend must hold the other role and a place must be free: with MaxSpectators at 2 and
    /// two spectators present, 2 &lt; 2 fails and the action is hidden.
    /// </summary>
    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) =>
        lobby.Type != ZenkLobby.LobbyType.Public
        && !lobby.IsLobbySpectator(friend)
        && lobby.IsLobbyMember(friend)
        && lobby.LobbySpectators.Length < lobby.MaxSpectators;
}

public sealed class ChangeLobbyMemberTypeToPlayerAction()
    : LobbyOwnerAction(FriendActionKind.ChangeLobbyMemberTypeToPlayer, "Lobby/ChangeMemberTypeToPlayer")
{
    public override Task Execute(ZenkFriend friend) => Screens.ChangeLobbyPlayerType(friend.Id, LobbyPlayerType.Member);

    /// <summary>
    /// The mirror image of the change to spectator, with the limit taken from the members instead.
    /// </summary>
    protected override bool IsAvailable(ZenkLobby lobby, ZenkFriend friend) =>
        lobby.Type != ZenkLobby.LobbyType.Public
        && lobby.IsLobbySpectator(friend)
        && !lobby.IsLobbyMember(friend)
        && lobby.LobbyMembers.Length < lobby.MaxMembers;
}

/// <summary>An action that only the owner of a party can use, and not on themselves.</summary>
public abstract class LobbyOwnerAction(FriendActionKind kind, string term) : FriendAction(kind, term)
{
    /// <summary>
    /// The null test comes first, since the rest needs the party. The last call has two arguments
    /// and so reaches the abstract overload, not this method again.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        OwnParty.Current is { } lobby && lobby.LobbyOwner.IsLocal() && !friend.IsLocal() && IsAvailable(lobby, friend);

    /// <summary>
    /// Runs only once a party exists, the local player owns it and the friend is somebody else, so
    /// implementations need not test these again.
    /// </summary>
    protected abstract bool IsAvailable(ZenkLobby lobby, ZenkFriend friend);

    protected static Task Kick(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkLobbyService.Instance!.KickFromLobbyAsync(friend.Id));

    protected static Task Revoke(ZenkFriend friend) =>
        Screens.AwaitWithProgress(ZenkLobbyService.Instance!.RevokeInvitationToLobby(friend.Id));
}

internal static class OwnParty
{
    /// <summary>Read once for each check, because the party may end meanwhile.</summary>
    public static ZenkLobby? Current => ZenkLobbyService.Instance?.PresentLobby;

    /// <summary>
    /// The name alone marks a party of the clan. The comparison is exact, including case.
    /// </summary>
    public static bool IsOfClan(string? lobbyName) => lobbyName == LobbyKeys.ClanLobby;
}
