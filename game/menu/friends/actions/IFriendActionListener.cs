using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>Shows players, and wants to know when something has been done about one of them.</summary>
public interface IFriendActionListener
{
    /// <summary>Also after a failure that the player was told of.</summary>
    void OnActionCompleted(FriendActionKind kind, ZenkFriend friend);
}
