/*
 * These actions start from a PhotonPlayer of the current match and use its UserId to reach the
 * friends service. The id may be null, so it is tested before a friend is looked up. Results go to
 * the screens, as messages or as an opened chat.
 */
using Korvanth.Rooms;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Actions;

public enum PlayerActionId
{
    Mute = 0,
    Unmute = 1,
    AddFriend = 2,
    SendMessage = 3,
    OpenProfile = 4,
    KickPlayer = 5,
}

/// <summary>An action for another player of the same match.</summary>
public interface IPlayerAction
{
    PlayerActionId Id { get; }
    string LocalizedText { get; }
    Task Execute(PhotonPlayer player);
    bool IsAvailable(PhotonPlayer player);
}

public sealed class MatchAddFriendAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.AddFriend;

    public string LocalizedText => ActionScreens.Current.GetText("FriendActions/AddFriend");

    /// <summary>
    /// The order matters: the first test guards the use of the friends service, and the second
    /// provides the id. A player whom GetFriend already knows is not offered.
    /// </summary>
    public bool IsAvailable(PhotonPlayer player) =>
        ZenkPlayerApi.IsInitialized && player.UserId is { } id && ZenkFriendsService.Instance!.GetFriend(id) == null;

    public async Task Execute(PhotonPlayer player)
    {
        // Only the two statuses below bring up a message. Any other result, including none, ends
        // silently.
        var screens = ActionScreens.Current;
        // After a failure, the player has already seen the error message.
        switch (await screens.AwaitWithProgress(ZenkFriendsService.Instance!.SendFriendRequest(player.UserId!)))
        {
            case RelationshipStatus.RequestRecipient:
                screens.ShowMessage("FriendActions/AddFriend", "Friends/RequestSent");
                break;
            case RelationshipStatus.Friend:
                screens.ShowMessage("FriendActions/AddFriend", "Friends/YouAreFriends");
                break;
        }
    }
}

public sealed class MatchSendMessageAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.SendMessage;

    public string LocalizedText => ActionScreens.Current.GetText("FriendActions/SendMessage");

    public bool IsAvailable(PhotonPlayer player) => ActionScreens.Current.HasChat;

    public async Task Execute(PhotonPlayer player)
    {
        var friends = ZenkFriendsService.Instance!;
        // GetFriendAsync is awaited only if GetFriend finds nothing. A missing id and a friend
        // whom neither finds both end in the log entry, and no chat opens.
        if (player.UserId is { } id && (friends.GetFriend(id) ?? await friends.GetFriendAsync(id)) is { } friend)
            ActionScreens.Current.OpenFriendChatInMatch(friend);
        else
            Logger.Error("Have no friend with id " + player.UserId);
    }
}
