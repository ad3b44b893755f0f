using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>What the player can do about somebody whom they have clicked, as far as it is possible now.</summary>
public sealed class FriendActionPopupMenu : PopupMenu
{
    /// <summary>In the order of the menu.</summary>
    [Field]
    private FriendActionKind[] _ids = [];

    private readonly Dictionary<PopupMenuItem, IFriendAction> _actions = [];
    private ZenkFriend _friend = null!;

    public IFriendActionListener? Listener { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var id in _ids)
        {
            if (FriendActions.GetAction(id) is not { } action)
                continue;
            var item = new PopupMenuItem { Text = action.LocalizedText };
            AddItem(item);
            _actions[item] = action;
        }
        ItemSelected = item => FriendActions.Run(_actions[item].Kind, _friend, Listener);
    }

    /// <param name="position">On the screen, in pixels.</param>
    public void Show(ZenkFriend friend, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(friend);
        SceneObject.SetActive(true);
        var isAnyAvailable = Offer(friend);
        Show(position.X, position.Y, preferRight: true);
        ApplyChanges();
        if (!isAnyAvailable)
            Hide();
    }

    /// <summary>The friend of the open menu has come online, gone away or joined a match: other actions are possible now.</summary>
    public void Refresh(ZenkFriend friend)
    {
        if (!IsVisible)
            return;
        var isAnyAvailable = Offer(friend);
        ApplyChanges();
        if (!isAnyAvailable)
            Hide();
    }

    private bool Offer(ZenkFriend friend)
    {
        _friend = friend;
        var isAnyAvailable = false;
        foreach (var item in Items)
        {
            var isAvailable = _actions[item].IsAvailable(friend);
            SetItemVisible(item, isAvailable);
            isAnyAvailable |= isAvailable;
        }
        return isAnyAvailable;
    }
}
