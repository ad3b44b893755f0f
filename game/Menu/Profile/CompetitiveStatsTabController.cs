/*
 * Lets the player page through the ranked seasons of the open profile. OnOpen stores the profile's
 * own statistics in _seasonStats and shows them, and that season is also the last one the buttons
 * can reach. The buttons call ShowSeasonAsync, which loads a season if it is not stored yet and
 * then passes it to ShowStats. ShowStats fills the views and sets _seasonNumber, from which the
 * next click counts.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows the statistics of ranked matches for each season. Loaded seasons are kept until another player is shown.</summary>
public sealed class CompetitiveStatsTabController : BaseStatsController
{
    [Field]
    private CompetitiveStatsView _competitiveStatsView = null!;

    [Field]
    private GeneralStatsView _generalStatsView = null!;

    [Field]
    private WeaponsStatsView _weaponsStatsView = null!;

    [Field]
    private Label _seasonText = null!;

    [Field]
    private Button _previousSeasonButton = null!;

    [Field]
    private Button _nextSeasonButton = null!;

    /// <summary>
    /// Keyed by season id and valid for _cachedPlayer alone, so the two must change together.
    /// </summary>
    private readonly Dictionary<string, ZenkPlayerStats> _seasonStats = [];
    private ZenkPlayer? _cachedPlayer;
    private int _seasonNumber;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // The weapon list is set once, before ShowStats fills the view for the first time.
        _weaponsStatsView.Weapons = WeaponResources.LoadAllBaseParameters();
        _previousSeasonButton.Clicked += () => ShowSeasonAsync(_seasonNumber - 1);
        _nextSeasonButton.Clicked += () => ShowSeasonAsync(_seasonNumber + 1);
    }

    protected override void OnOpen()
    {
        if (!Equals(_cachedPlayer, Player))
            _seasonStats.Clear();
        _cachedPlayer = Player;
        // Overwrites the entry on each opening, so the profile's season is up to date while the
        // other seasons are reused.
        _seasonStats[Stats.SeasonId] = Stats;
        ShowStats(Stats);
    }

    private void ShowStats(ZenkPlayerStats stats)
    {
        // Numbers below 1 are raised to 1, the first season that can be shown.
        _seasonNumber = Math.Max(1, SeasonIds.ParseSeason(stats.SeasonId));
        _seasonText.Text = $"{Texts.Get("Common/Season")} {_seasonNumber}";
        // Compares with the profile's season, not with the one being shown. If the profile is in
        // season 5, showing 5 disables the next button, showing 4 enables both, and showing 1
        // disables the previous one.
        _nextSeasonButton.Interactable = _seasonNumber < SeasonIds.ParseSeason(Stats.SeasonId);
        _previousSeasonButton.Interactable = _seasonNumber > 1;
        _competitiveStatsView.Show(stats);
        _generalStatsView.Show(null, stats, StatsFilter.CompetitiveMode);
        _weaponsStatsView.Show(stats, StatsFilter.CompetitiveMode);
    }

    private async void ShowSeasonAsync(int seasonNum)
    {
        // The player is remembered before the wait, so the result can be matched with the profile
        // that is open afterwards.
        var (seasonId, player) = (SeasonIds.GetSeasonId(seasonNum), Player);
        if (!_seasonStats.ContainsKey(seasonId))
        {
            var stats = await AsyncDialogs.AsyncComplete(ZenkPlayerStatsService.Instance!.GetPlayerSeasonalStatsAsync(player.Id, seasonId));
            // Another profile may have been opened meanwhile.
            if (stats == null || this == null || !Equals(player, _cachedPlayer))
                return;
            _seasonStats[seasonId] = stats;
        }
        // The season number changes here, after loading. A load without a result returns earlier
        // and leaves the shown season and its buttons as they were.
        ShowStats(_seasonStats[seasonId]);
    }
}

/// <summary>Shows the victories, defeats and best rank of a season.</summary>
public sealed class CompetitiveStatsView : WinRateView
{
    [Field]
    private Label _rankText = null!;

    [Field]
    private Image _rankIcon = null!;

    /// <summary>
    /// The icon and the name both come from the best rank in the given statistics, so they follow
    /// the season buttons and not the player's present rank.
    /// </summary>
    public void Show(ZenkPlayerStats stats)
    {
        // The diagram of the victories covers a part of the full one below it.
        ShowWins(stats.GetWonMatchCount(), stats.GetPlayedMatches(), lostShare: 1);
        var best = stats.GetBestRank();
        _rankIcon.Sprite = ProfileManager.Instance.GetRankIcon(best);
        _rankText.Text = ProfileManager.Instance.GetRankName(best);
    }
}
