/*
 * Connects a paged list of players to a backend query that the subclass supplies in GetPlayers.
 * The scroll view asks Load for a page, and Load answers through one of two callbacks. Players who
 * are already listed are changed in place when their relationship changes, without another query.
 * That subscription lasts from OnInitialize to Deinitialize, so it also works while the tab is
 * closed.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>
/// The base of tabs that list players from the backend. After an action, such as unblocking, the player stays in the list until it is
/// opened again.
/// </summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class PlayersTabController<T> : TabController<T>, IPageNumberDataSource<ZenkFriend>, IFriendActionListener
    where T : PlayersTabController<T>
{
    /// <summary>
    /// Typed by T, so messages are logged under the concrete tab.
    /// </summary>
    private static readonly Log _log = Log.GetLogger(typeof(T));

    [Field]
    private FriendsPagingScrollView _scrollView = null!;

    protected FriendsPagingScrollView ScrollView => _scrollView;

    protected abstract int PageSize { get; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _scrollView.SetSource(this, PageSize);
        _scrollView.SetListener(this);
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(OnRelationshipChanged);
    }

    public override void Deinitialize()
    {
        ZenkFriendsService.Instance?.RelationshipChangedEvent.RemoveListener(OnRelationshipChanged);
        base.Deinitialize();
    }

    private void OnRelationshipChanged(RelationshipChangedArgs e)
    {
        // A player who is not among the loaded items needs no update.
        if (_scrollView.Items.Find(player => player.Id == e.PlayerId) is not { } player)
            return;
        player.Relationship = e.Relationship;
        _scrollView.UpdateView(player);
    }

    protected override void OnClose() { }

    /// <summary>
    /// The caller gets no task to await, so exceptions are caught here and passed to the failed
    /// callback.
    /// </summary>
    public async void Load(int page, int size, Action<ZenkFriend[]> success, Action<Exception> failed)
    {
        try
        {
            success(await GetPlayers(page, size));
        }
        catch (Exception failure)
        {
            _log.Warning($"Players can't be listed: {failure.Message}", this);
            failed(failure);
        }
    }

    public void OnActionCompleted(FriendActionKind kind, ZenkFriend friend) => _scrollView.UpdateView(friend);

    protected abstract Task<ZenkFriend[]> GetPlayers(int page, int size);
}
