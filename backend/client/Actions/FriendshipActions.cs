/*
 * Each class offers one action on another player: IsAvailable tells whether it fits now, and
 * Execute sends the request or opens the screen. Without a relationship a player can be added or
 * blocked, and a request from them can be accepted, ignored or blocked. An ignored request can
 * still be accepted or blocked, a sent one revoked, and a block lifted. The two message actions
 * don't look at the relationship. Execute doesn't repeat the check, and the services must exist
 * before either method is called.
 */
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Actions;

// Actions for friendships and private messages. The relationship between both players decides which ones are available.

public sealed class AddFriendAction() : FriendAction(FriendActionKind.AddFriend, "FriendActions/AddFriend")
{
    /// <summary>
    /// The whole "or" list is one pattern, so the local player is excluded in all three states.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        !friend.IsLocal()
        && friend.Relationship is RelationshipStatus.None or RelationshipStatus.RequestInitiator or RelationshipStatus.Ignored;

    /// <summary>
    /// One button serves two requests: it sends a new one for None and accepts the friend's own for
    /// RequestInitiator or Ignored. The relationship is read again here. Any other state, such as
    /// Blocked, throws at once instead of returning a failed task.
    /// </summary>
    public override Task Execute(ZenkFriend friend) =>
        friend.Relationship switch
        {
            RelationshipStatus.None => Screens.AwaitWithProgress(ZenkFriendsService.Instance!.SendFriendRequest(friend)),
            RelationshipStatus.RequestInitiator or RelationshipStatus.Ignored => Screens.AwaitWithProgress(
                ZenkFriendsService.Instance!.AcceptFriendRequest(friend)
            ),
            _ => throw new NotSupportedException($"Not supported RelationshipStatus {friend.Relationship}"),
        };
}

/// <summary>
/// Here the friend is the RequestRecipient, so the request came from the local player and can be
/// taken back.
/// </summary>
public sealed class RevokeFriendAction() : FriendAction(FriendActionKind.RevokeFriend, "FriendActions/RevokeInvite")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.Relationship == RelationshipStatus.RequestRecipient;

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkFriendsService.Instance!.RevokeFriendRequest(friend));
}

/// <summary>
/// Only an incoming request can be ignored. AddFriendAction accepts the Ignored state, so this is
/// not final.
/// </summary>
public sealed class IgnoreFriendAction() : FriendAction(FriendActionKind.IgnoreFriend, "FriendActions/Ignore")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.Relationship == RelationshipStatus.RequestInitiator;

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkFriendsService.Instance!.IgnoreFriendRequest(friend));
}

public sealed class BlockFriendAction() : FriendAction(FriendActionKind.BlockFriend, "FriendActions/Block")
{
    /// <summary>
    /// Only None needs the check for the local player, since the other two states come from another
    /// player's request. &amp;&amp; binds before ||, so it applies to None alone.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) =>
        friend.Relationship is RelationshipStatus.RequestInitiator or RelationshipStatus.Ignored
        || friend.Relationship == RelationshipStatus.None && !friend.IsLocal();

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkFriendsService.Instance!.BlockFriend(friend));
}

public sealed class UnblockFriendAction() : FriendAction(FriendActionKind.UnblockFriend, "FriendActions/Unblock")
{
    public override bool IsAvailable(ZenkFriend friend) => friend.Relationship == RelationshipStatus.Blocked;

    public override Task Execute(ZenkFriend friend) => Screens.AwaitWithProgress(ZenkFriendsService.Instance!.UnblockFriend(friend));
}

public sealed class SendMessageAction() : FriendAction(FriendActionKind.SendMessage, "FriendActions/SendMessage")
{
    public override bool IsAvailable(ZenkFriend friend) => !friend.IsLocal();

    public override Task Execute(ZenkFriend friend)
    {
        // Opening the chat has no request to wait for, so the task is already complete.
        Screens.OpenFriendChat(friend);
        return Task.CompletedTask;
    }
}

/// <summary>The player can't get the messages back, so they are asked first.</summary>
public sealed class DeleteMessagesAction() : FriendAction(FriendActionKind.DeleteMessages, "FriendActions/DeleteMessages")
{
    /// <summary>
    /// Without a chat there is nothing to delete, so the action is not offered.
    /// </summary>
    public override bool IsAvailable(ZenkFriend friend) => ZenkChatService.Instance!.GetFriendChat(friend.Id) != null;

    public override async Task Execute(ZenkFriend friend)
    {
        // If the player refuses, nothing is sent and the task still completes normally.
        if (await Screens.Confirm("Chat/DeleteConfirmDialog"))
            await Screens.AwaitWithProgress(ZenkChatService.Instance!.DeleteFriendMsgs(friend.Id));
    }
}
