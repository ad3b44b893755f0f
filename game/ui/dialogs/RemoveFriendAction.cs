/*
 * Removes a friend only after the player confirms; AsyncComplete shows a failed request to the
 * player instead of throwing it to the caller.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.UI;

/// <summary>Ends a friendship, if the player means it.</summary>
public sealed class RemoveFriendAction() : FriendAction(FriendActionKind.RemoveFriend, "FriendActions/RemoveFriend")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.Relationship == RelationshipStatus.Friend;

    public override async Task Execute(ZenkFriend friend)
    {
        var question = Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Friends/DeleteConfirmDialog"));
        await question.WaitForResult().AsTask();
        // Answers compare by identity, which works because Confirm offers this same Ok instance.
        if (question.Result == Dialogs.Ok)
            await AsyncDialogs.AsyncComplete(ZenkFriendsService.Instance!.RemoveFriend(friend));
    }
}
