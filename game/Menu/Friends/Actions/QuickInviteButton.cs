using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>
/// The narrow button of a friend in a list. It only offers an invitation to a party if the friend is online and not invited yet. All others
/// can still be invited in their context menu.
/// </summary>
public sealed class QuickInviteButton : FriendActionButton
{
    protected override bool Offers(IFriendAction action, ZenkFriend friend) =>
        base.Offers(action, friend)
        && (
            action.Kind != FriendActionKind.InviteFriendToLobby
            || friend.OnlineStatus == OnlineStatus.StateOnline && ZenkLobbyService.Instance?.PresentLobby?.IsMemberInvited(friend) != true
        );

    protected override string GetText(IFriendAction action) =>
        action.Kind == FriendActionKind.InviteFriendToLobby ? Texts.Get("Lobby/Invite") : base.GetText(action);
}
