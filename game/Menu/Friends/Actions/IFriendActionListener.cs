using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>A screen that updates after an action for a player has ended.</summary>
public interface IFriendActionListener
{
    /// <summary>Called when the action has ended, even if it has failed.</summary>
    void OnActionCompleted(FriendActionKind kind, ZenkFriend friend);
}
