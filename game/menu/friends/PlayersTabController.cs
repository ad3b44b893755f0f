/*
 * Connects a paged list of players to the friends service. The scroll view asks for pages through
 * Load, which awaits the GetPlayers of the concrete tab and reports back through one of two
 * callbacks. Friend events and finished actions redraw the row concerned instead of loading the
 * list again. Listening lasts from OnInitialize to Deinitialize, so rows are kept current while
 * the tab is closed too.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>
/// The base of tabs that list players from the backend. After an action, such as unblocking, the player stays in the list until it is
/// opened again.
/// </summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class PlayersTabController<T> : TabController<T>, IPageNumberDataSource<ZenkFriend>, IFriendActionListener
    where T : PlayersTabController<T>
{
    [Field]
    private FriendsPagingScrollView _scrollView = null!;

    protected FriendsPagingScrollView ScrollView => _scrollView;

    /// <summary>
    /// Read once, in OnInitialize, so a later change has no effect on the list.
    /// </summary>
    protected abstract int PageSize { get; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _scrollView.SetSource(this, PageSize);
        _scrollView.SetListener(this);
        var service = ZenkFriendsService.Instance!;
        service.FriendAddedEvent.AddListener(ShowChange);
        service.FriendRemovedEvent.AddListener(ShowChange);
        service.NewFriendshipRequestEvent.AddListener(ShowChange);
        service.RevokeFriendshipEvent.AddListener(ShowWithdrawn);
    }

    public override void Deinitialize()
    {
        // The service may already be gone when the tab is taken down; then there is nothing to
        // unsubscribe from.
        if (ZenkFriendsService.Instance is { } service)
        {
            service.FriendAddedEvent.RemoveListener(ShowChange);
            service.FriendRemovedEvent.RemoveListener(ShowChange);
            service.NewFriendshipRequestEvent.RemoveListener(ShowChange);
            service.RevokeFriendshipEvent.RemoveListener(ShowWithdrawn);
        }
        base.Deinitialize();
    }

    /// <summary>The other player has answered, or has ended the friendship. Their buttons change at once.</summary>
    private void ShowChange(ZenkFriend friend) => _scrollView.UpdateView(friend, friend.Equals);

    private void ShowWithdrawn(string friendId)
    {
        // The event brings only an id, so the player is looked up among the loaded rows. One who
        // isn't listed needs no redraw.
        if (_scrollView.Items.Find(player => player.Id == friendId) is not { } friend)
            return;
        // Set on the listed object before the redraw, because the row's buttons are chosen by the
        // relationship.
        friend.Relationship = RelationshipStatus.None;
        _scrollView.UpdateView(friend);
    }

    protected override void OnClose() { }

    public async void Load(int page, int size, Action<ZenkFriend[]> success, Action<Exception> failed)
    {
        // Nobody can await this method, so failures have to end here. An exception thrown by
        // success itself is caught as well and also reaches failed.
        try
        {
            success(await GetPlayers(page, size));
        }
        catch (Exception failure)
        {
            EngineLog.Warning($"Players can't be listed: {failure.Message}", this);
            failed(failure);
        }
    }

    public void OnActionCompleted(FriendActionKind kind, ZenkFriend friend) => _scrollView.UpdateView(friend);

    protected abstract Task<ZenkFriend[]> GetPlayers(int page, int size);
}
