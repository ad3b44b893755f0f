/*
 * Loads a player's matches page by page and shows each from that player's side.
 * MatchesTabController is the data source of its scroll view: opening the tab reloads the list,
 * and Load answers a request for a page through one of its callbacks. Each item carries the player
 * together with the match, so a row can look up team, rank and rating change without asking the
 * controller.
 */
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A match, and the player for whom it is shown as won or lost.</summary>
public sealed record PlayerMatchItem(ZenkPlayer Player, ZenkMatch Match);

/// <summary>Lists a player's matches, latest first.</summary>
public sealed class MatchesTabController : BaseStatsController, IPagedDataSource<PlayerMatchItem>
{
    private static readonly Log _log = Log.GetLogger(nameof(MatchesTabController));

    [Field]
    private PlayerMatchesScrollView _scrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _scrollView.SetSource(this);
    }

    protected override void OnOpen() => _scrollView.Reload();

    /// <summary>
    /// An async void method can't be awaited, so failures are caught here and reported through the
    /// failed callback. The try block also covers the success callback.
    /// </summary>
    public async void Load(Paging paging, Action<PlayerMatchItem[]> success, Action<Exception> failed)
    {
        // Read once before the await, so the page is built for the player it was requested for,
        // even if the tab gets another profile meanwhile.
        var player = Player;
        try
        {
            var matches = await ZenkMatchService.Instance!.GetPlayerMatchesAsync(player.Id, new ZenkOffset(paging.Offset, paging.Limit));
            success([.. matches.Select(match => new PlayerMatchItem(player, match))]);
        }
        catch (Exception failure)
        {
            _log.Warning("Matches can't be listed: " + failure.Message, this);
            failed(failure);
        }
    }
}

public sealed class PlayerMatchesScrollView : PagingScrollView<PlayerMatchRowView, PlayerMatchItem>
{
    protected override void UpdateView(RowData row) => row.View.SetMatchStats(row.Item);

    /// <summary>Opens the page of the match. That page does not exist while a match is running.</summary>
    protected override void OnRowSelected(RowData row, PointerEvent e) =>
        MatchPreviewController.Instance.IfAlive()?.Open(row.Item.Match.MatchId);

    protected override void OnRowDeselected(RowData row) { }
}

public sealed class PlayerMatchRowView : MatchRowView
{
    public void SetMatchStats(PlayerMatchItem item)
    {
        var players = item.Match.Players;
        // The comparison with true also catches a match without a player list, where the result is
        // null. GetPlayer is therefore only reached for a player who is in the match.
        if (players?.HasPlayer(item.Player.Id) != true)
        {
            Clear();
            return;
        }
        var player = players.GetPlayer(item.Player.Id);
        Show(item.Match, player.GetTeam(), player.GetRank(), player.GetDeltaMmr());
    }
}
