/*
 * Connects a search field to a paged list of clans. The list asks the controller for pages through
 * Load, which reads the current search text and calls the backend. A changed text reloads the
 * list, and selecting a row opens that clan's profile.
 */
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Find;

/// <summary>Finds clans by a part of their name or tag. Without a search text it shows recommended clans.</summary>
public sealed class FindClanTabController : TabController<FindClanTabController>, IPageNumberDataSource<ZenkClan>
{
    private const int PageSize = 20;

    [Field]
    private SearchField _searchField = null!;

    [Field]
    private ClanPagingScrollView _clanPagingScrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _clanPagingScrollView.SetSource(this, PageSize);
    }

    protected override void OnOpen()
    {
        _searchField.ChangedHandler = _clanPagingScrollView.Reload;
        _clanPagingScrollView.Reload();
    }

    protected override void OnClose()
    {
        // Removed before the text is cleared, so that clearing can't start another load while the
        // page closes.
        _searchField.ChangedHandler = null;
        _searchField.SetText("");
        _clanPagingScrollView.Clear();
    }

    /// <summary>
    /// Nobody can await this method, so a failure has to reach the list through the failed
    /// callback. An exception that escaped here could not be caught by the caller.
    /// </summary>
    public async void Load(int page, int size, Action<ZenkClan[]> success, Action<Exception> failed)
    {
        try
        {
            success(await GetClans(_searchField.Text, page, size));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    /// <summary>Returns a page of results. There is only one page of recommended clans.</summary>
    private static Task<ZenkClan[]> GetClans(string query, int page, int size) =>
        query != "" ? ZenkClanService.Instance!.FindClanAsync(query, page, size, default)
        : page == 0 ? ZenkClanService.Instance!.GetRecommendedClans(size)
        : Task.FromResult<ZenkClan[]>([]);
}

public sealed class ClanPagingScrollView : PagingScrollView<ClanRowView, ZenkClan>
{
    protected override void UpdateView(RowData row) => row.View.SetClan(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) =>
        _ = ClanActions.GetAction(ClanActionType.ViewClanProfile).Execute(row.Item);

    protected override void OnRowDeselected(RowData row) { }

    /// <summary>
    /// Lets go of the avatar when the row no longer shows this clan.
    /// </summary>
    protected override void OnRowCleared(RowData row) => row.View.Clear();
}
