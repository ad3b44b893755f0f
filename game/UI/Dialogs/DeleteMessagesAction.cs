/*
 * Offers the action only while the chat service has a chat with the friend, and deletes through
 * AsyncComplete, which shows progress and absorbs a failure of the task, so Execute still
 * completes normally.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.UI;

/// <summary>Deletes the conversation with a player after the local player has confirmed it.</summary>
public sealed class DeleteMessagesAction() : FriendAction(FriendActionKind.DeleteMessages, "FriendActions/DeleteMessages")
{
    public override bool IsAvailable(ZenkFriend friend) => ZenkChatService.Instance!.GetFriendChat(friend.Id) != null;

    public override async Task Execute(ZenkFriend friend)
    {
        if (await Dialogs.Ask(Texts.Get("Common/Confirmation"), Texts.Get("Chat/DeleteConfirmDialog")))
            await AsyncDialogs.AsyncComplete(ZenkChatService.Instance!.DeleteFriendMsgs(friend.Id));
    }
}
