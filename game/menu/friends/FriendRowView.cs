using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>A player with up to two buttons for what one is most likely to do about them.</summary>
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

    public void SetListener(IFriendActionListener listener)
    {
        if (_primaryAction != null)
            _primaryAction.Listener = listener;
        if (_ignoreAction != null)
            _ignoreAction.Listener = listener;
    }
}
