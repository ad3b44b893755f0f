/*
 * Two lists of players that use the same row view and the same kind of context menu. The first
 * gets its items as a whole and rebinds its rows when the party or the sent invitations change,
 * while the second loads pages and is redrawn by its owner. In both, selecting a row highlights it
 * and shows the menu, and the menu's Closed callback takes the highlight away again.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>The list of the player's friends. A click opens a friend's context menu.</summary>
public sealed class FriendsScrollView : ScrollView<FriendRowView, ZenkFriend>
{
    [Field]
    private FriendActionPopupMenu _popupMenu = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        // The menu may close when no row is selected any more, hence the null check.
        _popupMenu.Closed = () => SelectedRow?.View.SetSelected(false);
    }

    /// <summary>
    /// Listeners exist only while the list is enabled, and OnDisabled has to remove exactly what
    /// was added here.
    /// </summary>
    protected override void OnEnabled() => ListenToParty(true);

    protected override void OnDisabled() => ListenToParty(false);

    /// <summary>The buttons of friends depend on who is in the player's party.</summary>
    private void ListenToParty(bool isListening)
    {
        if (ZenkLobbyService.Instance is not { } lobbies)
            return;
        lobbies.LobbyJoinedEvent.Listen(OnPartyChanged, isListening);
        lobbies.LobbyLeftEvent.Listen(OnPartyChanged, isListening);
        lobbies.NewPlayerJoinedEvent.Listen(OnPartyChanged, isListening);
        lobbies.PlayerLeftEvent.Listen(OnPartyChanged, isListening);
        lobbies.PlayerKickedEvent.Listen(OnPartyChanged, isListening);
        // RebindAll fits this event directly. The events above carry an argument, which
        // OnPartyChanged drops.
        if (isListening)
            lobbies.OutcomingInvitesChangedEvent.AddListener(RebindAll);
        else
            lobbies.OutcomingInvitesChangedEvent.RemoveListener(RebindAll);
    }

    private void OnPartyChanged<T>(T _) => RebindAll();

    protected override void UpdateView(RowData row)
    {
        // A row can stay selected after its menu has closed, so the highlight needs both
        // conditions. The open menu is refreshed as well, because its actions depend on the same
        // friend and party.
        row.View.SetFriend(row.Item);
        row.View.SetSelected(row.Selected && _popupMenu.IsVisible);
        if (row.Selected)
            _popupMenu.Refresh(row.Item);
    }

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        row.View.SetSelected(true);
        _popupMenu.Show(row.Item, e.Position);
    }

    protected override void OnRowDeselected(RowData row)
    {
        row.View.SetSelected(false);
        _popupMenu.Hide();
    }

    protected override void OnRowCleared(RowData row) => row.View.ClearAvatar();
}

/// <summary>A list of players that the backend returns in pages. A click opens a player's context menu.</summary>
public sealed class FriendsPagingScrollView : PagingScrollView<FriendRowView, ZenkFriend>
{
    [Field]
    private FriendActionPopupMenu _popupMenu = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _popupMenu.Closed = () => SelectedRow?.View.SetSelected(false);
    }

    /// <summary>Sets the listener for all actions that the player runs from this list.</summary>
    public void SetListener(IFriendActionListener listener)
    {
        // The menu and the row buttons report to the same listener. Only rows that GetRows returns
        // at this moment receive it.
        _popupMenu.Listener = listener;
        foreach (var row in GetRows())
            row.View.SetListener(listener);
    }

    protected override void UpdateView(RowData row) => row.View.SetFriend(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        row.View.SetSelected(true);
        _popupMenu.Show(row.Item, e.Position);
    }

    protected override void OnRowDeselected(RowData row) => row.View.SetSelected(false);
}
