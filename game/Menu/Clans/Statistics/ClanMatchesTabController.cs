/*
 * Lists a clan's matches page by page and draws them from that clan's point of view. Load fetches
 * a page from ZenkMatchService and pairs its matches with the clan as ClanMatchEntry objects. The
 * scroll view passes these to ClanMatchRowView, which tells own clan and opponent apart by id. The
 * row also works outside a list, where ClickHandler does what OnRowSelected does for list rows.
 */
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Clan.Statistics;

/// <summary>A match, and the clan for which it is shown as won or lost.</summary>
public sealed class ClanMatchEntry(ZenkClan clan, ZenkMatch match)
{
    public ZenkClan Clan { get; } = clan ?? throw new ArgumentNullException(nameof(clan));
    public ZenkMatch Match { get; } = match ?? throw new ArgumentNullException(nameof(match));
}

/// <summary>Lists the clan's matches, latest first.</summary>
public sealed class ClanMatchesTabController : ClanBaseStatsController, IPagedDataSource<ClanMatchEntry>
{
    private static readonly Log _log = Log.GetLogger(nameof(ClanMatchesTabController));

    [Field]
    private ClanMatchesScrollView _clanMatchesScrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _clanMatchesScrollView.SetSource(this);
    }

    protected override void OnOpen() => _clanMatchesScrollView.Reload();

    /// <summary>Does nothing: new matches are shown when the tab is opened the next time.</summary>
    public override void Refresh() { }

    public async void Load(Paging paging, Action<ClanMatchEntry[]> success, Action<Exception> failed)
    {
        // Read once before the await, so the entries keep the clan that was asked for, even if
        // SetProfileData changes the profile in the meantime.
        var clan = Clan;
        try
        {
            var matches = await ZenkMatchService.Instance!.GetClanMatchesAsync(clan.Id, new ZenkOffset(paging.Offset, paging.Limit));
            success([.. matches.Select(match => new ClanMatchEntry(clan, match))]);
        }
        catch (Exception failure)
        {
            _log.Warning("Matches can't be listed: " + failure.Message, this);
            failed(failure);
        }
    }
}

public sealed class ClanMatchesScrollView : PagingScrollView<ClanMatchRowView, ClanMatchEntry>
{
    protected override void UpdateView(RowData row) => row.View.SetMatchStats(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) =>
        MatchPreviewController.Instance.IfAlive()?.Open(row.Item.Match.MatchId);

    protected override void OnRowDeselected(RowData row) { }
}

/// <summary>A match against another clan.</summary>
public sealed class ClanMatchRowView : MatchRowView, IPointerClick
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _tagText = null!;

    [Field]
    private AvatarImage _avatarImage = null!;

    private string _matchId = "";

    /// <summary>Receives the match's id. It is null for rows of a list, because the list handles their clicks.</summary>
    public Action<string>? ClickHandler { get; set; }

    public void SetMatchStats(ClanMatchEntry entry)
    {
        _matchId = entry.Match.MatchId;
        // A match without clans gives an empty array, so both searches find nothing and the row is
        // cleared.
        var clans = entry.Match.Clans?.AsArray() ?? [];
        // For a match of clans A and B in the profile of A, own is A and opponent is B. In the
        // profile of B it is the other way round.
        var own = Array.Find(clans, clan => clan.Id == entry.Clan.Id);
        var opponent = Array.Find(clans, clan => clan.Id != entry.Clan.Id);
        // Both sides are needed: the opponent supplies tag, name and avatar, while team, rank and
        // rating change come from the own clan.
        if (own == null || opponent == null)
        {
            Clear();
            return;
        }
        (_tagText.Text, _nameText.Text) = (ClanRoles.FormatTag(opponent.Tag), opponent.Name);
        _avatarImage.SetAvatar(opponent.Avatar);
        Show(entry.Match, own.GetTeam(), own.GetRank(), own.GetDeltaMmr());
    }

    protected override void Clear()
    {
        base.Clear();
        (_tagText.Text, _nameText.Text) = ("", "");
        _avatarImage.Clear();
    }

    public void OnPointerClick(PointerEvent e)
    {
        // Leaves before the sound as well, so a list row does nothing here and the click is left
        // to OnRowSelected.
        if (ClickHandler == null)
            return;
        ClickHandler(_matchId);
        SoundManager.Instance.PlayClick();
    }
}
