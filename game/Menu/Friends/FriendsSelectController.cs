/*
 * Shows the friends in a popup, narrows them by the start of their name and reports the choice
 * through a callback. Open stores the callback and fills the list, and a click travels from the
 * scroll view's FriendPicked to OnFriendPicked, which closes the popup before it reports the
 * friend.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Lets the player choose one of their friends.</summary>
public sealed class FriendsSelectController : PopupController
{
    [Field]
    private SearchField _searchField = null!;

    [Field]
    private FriendsSelectScrollView _friendsScrollView = null!;

    private Action<ZenkFriend?>? _callback;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _searchField.ChangedHandler = Reload;
    }

    /// <param name="callback">Receives null when the popup closes. If a friend was chosen, it runs again with that friend.</param>
    /// <param name="owner">The screen below. Its back button is disabled while the popup is open.</param>
    public void Open(Action<ZenkFriend?> callback, IHasCloseButton? owner)
    {
        OpenFrom(owner);
        _callback = callback;
        _friendsScrollView.FriendPicked = OnFriendPicked;
        Reload();
    }

    public override void Close()
    {
        if (!IsOpened)
            return;
        // The callback must still be set at this point, because OnClose uses it to report null. It
        // is cleared further down.
        base.Close();
        _searchField.SetText("");
        // Emptied after the search text, since a change of that text fills the list again through
        // Reload.
        _friendsScrollView.SetItems([]);
        _friendsScrollView.FriendPicked = null;
        _callback = null;
    }

    protected override void OnClose()
    {
        base.OnClose();
        _callback?.Invoke(null);
    }

    private void Reload()
    {
        // The comparison is case-sensitive and looks at the start: "An" finds "Anna", but neither
        // "anna" nor "Joanna".
        var name = _searchField.Text;
        var friends = ZenkFriendsService.Instance!.GetFriends();
        _friendsScrollView.SetItems(
            name == "" ? friends : [.. friends.Where(friend => friend.Name.StartsWith(name, StringComparison.CurrentCulture))]
        );
    }

    private void OnFriendPicked(ZenkFriend friend)
    {
        // Copied first, because Close clears the field.
        var callback = _callback;
        Close();
        callback?.Invoke(friend);
    }
}

/// <summary>
/// Has no context menu: selecting a row is already the choice.
/// </summary>
public sealed class FriendsSelectScrollView : ScrollView<FriendRowView, ZenkFriend>
{
    public Action<ZenkFriend>? FriendPicked { get; set; }

    protected override void UpdateView(RowData row) => row.View.SetFriend(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        row.View.SetSelected(true);
        FriendPicked?.Invoke(row.Item);
    }

    protected override void OnRowDeselected(RowData row) => row.View.SetSelected(false);

    protected override void OnRowCleared(RowData row) => row.View.ClearAvatar();
}
