/*
 * Fills the season tab from the profile data that was set beforehand. OnOpen and Refresh do the
 * same work: the ZenkClanStats go to the views for win rate, level and best rank, and
 * GetAllClanMemberDetails builds the items of the member list. The views declared here read their
 * values through ClanStatKeys, and the member rows combine those values with the player shown by
 * the base row.
 */
using System.Globalization;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan.Statistics;

/// <summary>A clan member with their statistics.</summary>
public sealed class ClanMemberDetails(ZenkClanMember member, ZenkClanMemberStats stats)
{
    public ZenkClanMember Member { get; } = member ?? throw new ArgumentNullException(nameof(member));
    public ZenkClanMemberStats Stats { get; } = stats ?? throw new ArgumentNullException(nameof(stats));
}

/// <summary>Shows the clan's statistics of ranked matches, and those of each member.</summary>
public sealed class ClanSeasonStatsTabController : ClanBaseStatsController
{
    [Field]
    private Label _playedMatchesText = null!;

    [Field]
    private Label _seasonText = null!;

    [Field]
    private ClanWinRateView _clanWinRateView = null!;

    [Field]
    private ClanLevelView _clanLevelView = null!;

    [Field]
    private ClanBestRankView _clanRankView = null!;

    [Field]
    private ClanMembersStatsScrollView _clanMembersStatsScrollView = null!;

    protected override void OnOpen() => Refresh();

    public override void Refresh()
    {
        _seasonText.Text = $"{Texts.Get("Common/Season")} {SeasonIds.CurrentSeasonNumber()}";
        // The invariant culture keeps the number's format independent of the system's language
        // settings.
        _playedMatchesText.Text = ClanStatKeys.GetPlayedMatches(Stats).ToString(CultureInfo.InvariantCulture);
        _clanWinRateView.SetStats(Stats);
        _clanLevelView.SetStats(Stats);
        _clanRankView.SetStats(Stats);
        // Joins members and statistics by player id. Statistics of players who are no longer
        // members are dropped, so GetById is only asked for ids that Members contains. A member
        // without statistics gets no row.
        _clanMembersStatsScrollView.SetItems(GetAllClanMemberDetails(Members, Stats));
    }

    /// <summary>Returns the current members, highest experience first.</summary>
    internal static ClanMemberDetails[] GetAllClanMemberDetails(ZenkClanMembers members, ZenkClanStats stats) =>
        [
            .. stats
                .MembersStats.AsArray()
                .Where(member => members.Contains(member.PlayerId))
                .OrderByDescending(ClanStatKeys.GetMemberXp)
                .Select(member => new ClanMemberDetails(members.GetById(member.PlayerId), member)),
        ];
}

public sealed class ClanWinRateView : WinRateView
{
    public void SetStats(ZenkClanStats stats)
    {
        var (won, played) = (ClanStatKeys.GetWonMatches(stats), ClanStatKeys.GetPlayedMatches(stats));
        // The cast gives a fraction and Math.Max prevents a division by zero. With 3 wins in 4
        // matches the lost share is 1 - 3 / 4 = 0.25; without matches it is 1 - 0 / 1 = 1.
        ShowWins(won, played, lostShare: 1 - won / (float)Math.Max(played, 1));
    }
}

public sealed class ClanBestRankView : View
{
    [Field]
    private Label _rankText = null!;

    [Field]
    private Image _rankIcon = null!;

    public void SetStats(ZenkClanStats stats)
    {
        // Icon and name are both looked up from this one value, so they can't show different
        // ranks.
        var best = ClanStatKeys.GetBestRank(stats);
        _rankIcon.Sprite = ClanProfileManager.Instance.GetRankIcon(best);
        _rankText.Text = ClanProfileManager.Instance.GetRankName(best);
    }
}

public sealed class ClanMembersStatsScrollView : ScrollView<ClanMemberStatsRowView, ClanMemberDetails>
{
    protected override void UpdateView(RowData row) => row.View.SetMemberDetails(row.Item);

    /// <summary>
    /// Member rows are for display, so selecting one has no effect.
    /// </summary>
    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}

public sealed class ClanMemberStatsRowView : PlayerRowView
{
    [Field]
    private Label _winRatePercentsText = null!;

    [Field]
    private Label _xpText = null!;

    [Field]
    private Label _wonMatchText = null!;

    public void SetMemberDetails(ClanMemberDetails details)
    {
        // Kept in a variable because it is needed twice, for the win rate and for the column of
        // won matches.
        var won = ClanStatKeys.GetMemberWonMatches(details.Stats);
        _winRatePercentsText.Text = $"{ClanStatKeys.GetWinRate(won, ClanStatKeys.GetMemberPlayedMatches(details.Stats))}%";
        _xpText.Text = ClanStatKeys.GetMemberXp(details.Stats).ToString(CultureInfo.InvariantCulture);
        _wonMatchText.Text = won.ToString(CultureInfo.InvariantCulture);
        SetPlayer(details.Member.Friend);
    }
}
