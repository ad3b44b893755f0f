/*
 * Offers the removal only for an existing friendship, and sends the request only after the player
 * has agreed in a dialog.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.UI;

/// <summary>Removes a friend after the player has confirmed it.</summary>
public sealed class RemoveFriendAction() : FriendAction(FriendActionKind.RemoveFriend, "FriendActions/RemoveFriend")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.Relationship == RelationshipStatus.Friend;

    public override async Task Execute(ZenkFriend friend)
    {
        // Declining ends the method without a call to the friends service.
        if (await Dialogs.Ask(Texts.Get("Common/Confirmation"), Texts.Get("Friends/DeleteConfirmDialog")))
            await AsyncDialogs.AsyncComplete(ZenkFriendsService.Instance!.RemoveFriend(friend));
    }
}
