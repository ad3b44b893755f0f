/*
 * Binds one player to a list row and hands the same player, and the listener for completed
 * actions, to whichever of its two action buttons exist.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>A player in a list, with up to two buttons for the most likely actions.</summary>
public sealed class FriendRowView : PlayerRowView
{
    [Field]
    private FriendActionButton? _primaryAction;

    [Field]
    private FriendActionButton? _ignoreAction;

    public void SetFriend(ZenkFriend friend)
    {
        SetPlayer(friend);
        _primaryAction.IfAlive()?.SetFriend(friend);
        _ignoreAction.IfAlive()?.SetFriend(friend);
    }

    /// <summary>
    /// Each button is checked on its own, so a row may have both, one or none.
    /// </summary>
    public void SetListener(IFriendActionListener listener)
    {
        if (_primaryAction != null)
            _primaryAction.Listener = listener;
        if (_ignoreAction != null)
            _ignoreAction.Listener = listener;
    }
}
