using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>The context menu of a player.</summary>
public sealed class FriendActionPopupMenu : ActionPopupMenu<IFriendAction>
{
    /// <summary>The actions, in the order of the menu.</summary>
    [Field]
    private FriendActionKind[] _ids = [];

    private ZenkFriend _friend = null!;

    public IFriendActionListener? Listener { get; set; }

    protected override void AddActions()
    {
        foreach (var id in _ids)
            if (FriendActions.GetAction(id) is { } action)
                AddAction(action, action.LocalizedText);
    }

    /// <param name="position">The position on the screen, in pixels.</param>
    public void Show(ZenkFriend friend, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(friend);
        _friend = friend;
        ShowAvailable(position, action => action.IsAvailable(friend));
    }

    /// <summary>Updates the open menu after the friend's status has changed, because other actions are possible then.</summary>
    public void Refresh(ZenkFriend friend)
    {
        _friend = friend;
        RefreshAvailable(action => action.IsAvailable(friend));
    }

    protected override void Run(IFriendAction action) => FriendActions.Run(action.Kind, _friend, Listener);
}
