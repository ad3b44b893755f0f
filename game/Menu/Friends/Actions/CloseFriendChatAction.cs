/*
 * Offers to close a friend's chat only while that chat is the selected one. Without a living
 * ChatController it is unavailable, and Execute finishes at once with a completed task.
 */
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>Closes a conversation without deleting it.</summary>
public sealed class CloseFriendChatAction() : FriendAction(FriendActionKind.CloseFriendChat, "FriendActions/CloseChat")
{
    public override bool IsAvailable(ZenkFriend friend) => ChatController.Instance.IfAlive()?.IsFriendChatSelected(friend.Id) == true;

    public override Task Execute(ZenkFriend friend)
    {
        ChatController.Instance.IfAlive()?.CloseFriendChat(friend.Id);
        return Task.CompletedTask;
    }
}
