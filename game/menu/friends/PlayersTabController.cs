using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>A tab that lists players from the backend. Whoever changes by an action stays in the list, with new buttons, until the next visit.</summary>
/// <typeparam name="T">The tab itself.</typeparam>
public abstract class PlayersTabController<T> : TabController<T>, IPageNumberDataSource<ZenkFriend>, IFriendActionListener
    where T : PlayersTabController<T>
{
    [Field]
    private FriendsPagingScrollView _scrollView = null!;

    protected FriendsPagingScrollView ScrollView => _scrollView;

    protected abstract int PageSize { get; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _scrollView.SetSource(this, PageSize);
        _scrollView.SetListener(this);
    }

    protected override void OnClose() { }

    public async void Load(int page, int size, Action<ZenkFriend[]> success, Action<Exception> failed)
    {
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
