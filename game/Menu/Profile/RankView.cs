/*
 * Chooses which of four views describes a player's rank, and fills it. SetPlayer hides all four,
 * then ShowOwn or ShowRank shows a single one. The local player can see each of them, while other
 * players are shown either with their rank or with the empty view. RankOpenView serves both ranks
 * and bans, and runs a countdown of its own during a ban.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>
/// Shows a player's rank in ranked matches. Only the local player also sees their calibration matches, the required level or a ban.
/// </summary>
public sealed class RankView : View
{
    [Field]
    private RankOpenView _rankOpen = null!;

    [Field]
    private RankCalibrationView _rankCalibration = null!;

    [Field]
    private RankLockedView _rankLocked = null!;

    [Field]
    private RankEmptyView _rankEmpty = null!;

    public void SetPlayer(ZenkPlayer player, ZenkPlayerStats stats)
    {
        // The branches below only show a view, so the one left from an earlier call must be hidden
        // first.
        foreach (var view in (View[])[_rankOpen, _rankCalibration, _rankLocked, _rankEmpty])
            view.Hide();
        if (player.IsLocal())
            ShowOwn(stats);
        else
            ShowRank(stats);
    }

    /// <summary>
    /// The order of the checks sets the priority: a missing level hides a ban, and a ban hides the
    /// calibration. A banned player who is still calibrating therefore sees the ban with an unknown
    /// rank.
    /// </summary>
    private void ShowOwn(ZenkPlayerStats stats)
    {
        var ranked = RankedProfileManager.Instance;
        if (!ranked.IsRankedUnlocked)
        {
            _rankLocked.Set(ranked.RequiredLevel);
            _rankLocked.Show();
        }
        else if (ranked.IsNowBeforeLimit)
        {
            var reason = Texts.Get(
                stats.IsBanReasonLeaving() ? "RankedMatchmaking/BannedForLeaving" : "RankedMatchmaking/BanedForVoteKicking"
            );
            // The rank is withheld during calibration and when it is negative. The rating is then
            // passed as 0, and RankOpenView uses its sprite for an unknown rank.
            var rank = ranked.IsCalibrating || stats.GetRank() < 0 ? null : ProfileManager.Instance.GetRankDefinition(stats.GetRank());
            _rankOpen.Show();
            _rankOpen.Set(rank, rank == null ? 0 : stats.GetCurrentMmr(), reason, stats.GetBanSecondsLeft(), 0);
        }
        else if (ranked.IsCalibrating)
        {
            _rankCalibration.Set(stats.GetCalibrationMatchCount(), ranked.CalibrationMatchesCount);
            _rankCalibration.Show();
        }
        else
            ShowRank(stats);
    }

    private void ShowRank(ZenkPlayerStats stats)
    {
        // A negative number means that there is no rank, so no definition may be looked up. Rank 0
        // is a real rank.
        if (stats.GetRank() < 0)
        {
            _rankEmpty.Show();
            return;
        }
        _rankOpen.Show();
        // The null reason selects the display without a ban, where the 0 seconds are not used.
        _rankOpen.Set(ProfileManager.Instance.GetRankDefinition(stats.GetRank()), stats.GetCurrentMmr(), null, 0, stats.GetWonMatchCount());
    }
}

/// <summary>Shows a rank with its rating, or the remaining time of a ban.</summary>
public sealed class RankOpenView : View
{
    /// <summary>Has the colour of the rank.</summary>
    [Field]
    private Graphic _rankBackgroundGradient = null!;

    [Field]
    private Image _rankBackground = null!;

    [Field]
    private Image _rankIcon = null!;

    [Field]
    private Label _rankName = null!;

    [Field]
    private Label _mmr = null!;

    [Field]
    private Label _banTime = null!;

    [Field]
    private Label _banReason = null!;

    [Field]
    private Label _banTitle = null!;

    [Field]
    private Label _wonGames = null!;

    [Field]
    private Sprite _unknownRankSprite = null!;

    /// <summary>
    /// The length of the ban when Set was called, and the clock at that moment. The countdown
    /// derives the remaining time from these two.
    /// </summary>
    private int _banSeconds;
    private float _banSetAt;

    /// <param name="rank">Null if the player has no rank yet.</param>
    /// <param name="banReason">Null if the player is not banned.</param>
    public void Set(RankDefinition? rank, int mmr, string? banReason, int banSeconds, int wonGames)
    {
        // Ends the countdown of an earlier call, which would otherwise keep writing to the ban
        // label beside a new one.
        StopAllRoutines();
        _rankBackgroundGradient.Enabled = _rankBackground.Enabled = rank != null;
        _rankIcon.Sprite = rank?.Icon ?? _unknownRankSprite;
        if (rank != null)
        {
            _rankBackground.Sprite = rank.Icon;
            _rankName.Text = rank.Name;
            // Takes over the colour of the rank but keeps the transparency that the gradient
            // already has.
            _rankBackgroundGradient.Color = rank.Color.WithAlpha(_rankBackgroundGradient.Color.A);
            _rankIcon.Color = rank.Color;
        }
        // An empty reason counts as no ban, just like null.
        var isBanned = !string.IsNullOrEmpty(banReason);
        _mmr.Enabled = _rankName.Enabled = !isBanned;
        _wonGames.Enabled = !isBanned && rank != null;
        _banTitle.Enabled = _banTime.Enabled = _banReason.Enabled = isBanned;
        if (!isBanned)
        {
            _wonGames.Text = $"{Texts.Get("ClanStats/MatchesWon")}: {wonGames}";
            _mmr.Text = $"MMR: {mmr}";
            return;
        }
        _banReason.Text = banReason!;
        (_banSeconds, _banSetAt) = (banSeconds, Time.UnscaledNow);
        StartRoutine(BanCountdown());
    }

    private IEnumerator BanCountdown()
    {
        while (true)
        {
            // Measured from the start instead of counting down by one, so late wake-ups don't add
            // up, and a changed time scale has no effect. For a ban of 90 seconds, 30.4 seconds
            // after Set, 59.6 are left and 59 are shown, because the cast cuts off the fraction.
            var left = Math.Max(0, _banSeconds - (Time.UnscaledNow - _banSetAt));
            _banTime.Text = TimeUtils.FormatHoursMinutesSeconds((int)left);
            // Checked after writing, so the label ends at zero. The ban display stays until Set is
            // called again.
            if (left <= 0)
                yield break;
            yield return new WaitSeconds(1);
        }
    }
}

/// <summary>Shows how many calibration matches the player has played.</summary>
public sealed class RankCalibrationView : View
{
    [Field]
    private Label _matchesLeftText = null!;

    /// <summary>
    /// With 3 of 10 matches played, the text ends in "3 | 10".
    /// </summary>
    public void Set(int played, int needed) =>
        _matchesLeftText.Text = $"{Texts.Get("RankedMatchmaking/Play10CaliabrationGames")} {played} | {needed}";
}

/// <summary>Shows the level that is required for ranked matches.</summary>
public sealed class RankLockedView : View
{
    [Field]
    private Label _targetLevel = null!;

    /// <summary>
    /// The translated text is a format that takes the level as its argument.
    /// </summary>
    public void Set(int requiredLevel) => _targetLevel.Text = TextUtils.Format(Texts.Get("RankedMatchmaking/ReachLevel"), requiredLevel);
}

/// <summary>
/// Shown for a player without a rank. It has no data to set, so showing it is enough.
/// </summary>
public sealed class RankEmptyView : View;
