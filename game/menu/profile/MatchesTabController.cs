/*
 * Lists a player's matches page by page and draws each one as a row. The tab controller is itself
 * the scroll view's data source: Load fetches a page from the match service and answers through
 * one of its two callbacks, and UpdateView hands each item to its row. An item carries the player
 * beside the match, because the row has to know from whose side to show the scores, the result and
 * the MMR.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A match, seen from one player's side.</summary>
public sealed record PlayerMatchItem(ZenkPlayer Player, ZenkMatch Match);

/// <summary>The matches that somebody has played, the latest first.</summary>
public sealed class MatchesTabController : BaseStatsController, IPagedDataSource<PlayerMatchItem>
{
    [Field]
    private PlayerMatchesScrollView _scrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // The source has to be in place before OnOpen calls Reload.
        _scrollView.SetSource(this);
    }

    protected override void OnOpen() => _scrollView.Reload();

    /// <summary>
    /// Being async void, it gives the caller nothing to await or catch, so the outcome travels
    /// through the callbacks.
    /// </summary>
    public async void Load(Paging paging, Action<PlayerMatchItem[]> success, Action<Exception> failed)
    {
        // Read once before the await, so that the page's rows belong to the player it was
        // requested for, even if Player changes meanwhile.
        var player = Player;
        try
        {
            var matches = await ZenkMatchService.Instance!.GetPlayerMatchesAsync(player.Id, new ZenkOffset(paging.Offset, paging.Limit));
            success([.. matches.Select(match => new PlayerMatchItem(player, match))]);
        }
        catch (Exception failure)
        {
            EngineLog.Warning("Matches can't be listed: " + failure.Message, this);
            failed(failure);
        }
    }
}

public sealed class PlayerMatchesScrollView : PagingScrollView<PlayerMatchRowView, PlayerMatchItem>
{
    protected override void UpdateView(RowData row) => row.View.SetMatchStats(row.Item);

    /// <summary>During a match there is no page for it.</summary>
    protected override void OnRowSelected(RowData row, PointerEvent e) =>
        MatchPreviewController.Instance.IfAlive()?.Open(row.Item.Match.MatchId);

    protected override void OnRowDeselected(RowData row) { }
}

/// <summary>Where a match was, how it ended for the player, and when.</summary>
public sealed class PlayerMatchRowView : View
{
    [Field]
    private RawImage _levelMask = null!;

    [Field]
    private Label _levelName = null!;

    [Field]
    private Label _score1Text = null!;

    [Field]
    private Label _score2Text = null!;

    [Field]
    private Label _winText = null!;

    [Field]
    private Label _mmrText = null!;

    [Field]
    private Label _dateText = null!;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    [Field]
    private Color _winPositiveColor;

    [Field]
    private Color _winNegativeColor;

    [Field]
    private Color _mmrPositiveColor;

    [Field]
    private Color _mmrNegativeColor;

    public void SetMatchStats(PlayerMatchItem item)
    {
        var match = item.Match;
        // The comparison with true covers both a match without a player list and one that lacks
        // this player. The row is emptied then, so that nothing of an earlier item stays in it.
        if (match.Players?.HasPlayer(item.Player.Id) != true)
        {
            Clear();
            return;
        }
        var player = match.Players.GetPlayer(item.Player.Id);
        var isCt = player.GetTeam() == Team.Ct;
        _levelName.Text = match.GetLevelName();
        _levelMask.Texture = LevelResourceManager.Instance.GetFullScreenImage(match.GetLevelName());
        // The player's own team comes first. With Ct 13 and Tr 7, a Ct player's row reads 13 and
        // 7, a Tr player's 7 and 13, and the colours move with the teams.
        Write(_score1Text, match.GetTeamScore(isCt ? Team.Ct : Team.Tr).ToString(), isCt ? _ctColor : _trColor);
        Write(_score2Text, match.GetTeamScore(isCt ? Team.Tr : Team.Ct).ToString(), isCt ? _trColor : _ctColor);
        var isWon = player.GetTeam() == match.GetWinTeam();
        Write(_winText, Texts.Get(isWon ? "Matches/Win" : "Matches/Defeat"), isWon ? _winPositiveColor : _winNegativeColor);
        var delta = player.GetDeltaMmr();
        // A negative rank hides the MMR label, though its text is still written below.
        _mmrText.Enabled = player.GetRank() >= 0;
        // Math.Abs drops the minus, so the sign is put back by hand: 25 gives "+25", -25 gives
        // "-25", and 0 gives a plain "0" in the positive colour.
        var sign =
            delta > 0 ? "+"
            : delta < 0 ? "-"
            : "";
        Write(_mmrText, $"MMR: {sign}{Math.Abs(delta)}", delta < 0 ? _mmrNegativeColor : _mmrPositiveColor);
        _dateText.Text = TimeUtils.FormatDateTime(match.FinishTime);
    }

    private static void Write(Label label, string text, Color color) => (label.Text, label.Color) = (text, color);

    /// <summary>
    /// Leaves the colours and the MMR label's Enabled alone, since SetMatchStats sets them again
    /// for the next match it can show.
    /// </summary>
    private void Clear()
    {
        _levelMask.Texture = null;
        foreach (var label in (Label[])[_levelName, _score1Text, _score2Text, _winText, _mmrText, _dateText])
            label.Text = "";
    }
}
