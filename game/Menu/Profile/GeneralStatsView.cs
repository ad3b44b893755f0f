/*
 * Writes a player's totals for one game mode into labels and two diagrams. Show turns the filter
 * into a mode once and passes it to the statistics getters, so the numbers belong together; only
 * the play time is independent of the mode. Counts use the invariant culture, while values with
 * decimals follow the current culture.
 */
using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows a player's general statistics, such as kills and accuracy.</summary>
public sealed class GeneralStatsView : View
{
    /// <summary>
    /// May be missing in a layout; Show then skips the play time.
    /// </summary>
    [Field]
    private Label? _overallPlayTime;

    [Field]
    private Label _matchesPlayed = null!;

    [Field]
    private Label _accuracy = null!;

    [Field]
    private Label _headshotsPercentage = null!;

    [Field]
    private Label _kdr = null!;

    [Field]
    private Image _killsDiagram = null!;

    [Field]
    private Image _deathsDiagram = null!;

    [Field]
    private Label _kills = null!;

    [Field]
    private Label _deaths = null!;

    [Field]
    private Label _assists = null!;

    [Field]
    private Label _shots = null!;

    [Field]
    private Label _hits = null!;

    [Field]
    private Label _headshots = null!;

    /// <param name="player">Only needed for the time played.</param>
    public void Show(ZenkPlayer? player, ZenkPlayerStats stats, StatsFilter filter)
    {
        var mode = GameModeLoader.GetFilterGameMode(filter);
        if (_overallPlayTime != null && player != null)
        {
            // TimeInGame is in seconds. The decimal is dropped from 100 hours on: 9000 seconds
            // give 2.5, and 450000 seconds give 125.
            var hours = player.TimeInGame / 3600.0;
            _overallPlayTime.Text = hours.ToString(hours >= 100 ? "0" : "0.0", CultureInfo.CurrentCulture);
        }
        var (kills, deaths) = (stats.GetKills(mode), stats.GetDeaths(mode));
        Write(_matchesPlayed, stats.GetGamesPlayed(mode));
        Write(_kills, kills);
        Write(_deaths, deaths);
        Write(_assists, stats.GetAssists(mode));
        Write(_shots, stats.GetShots(mode));
        Write(_hits, stats.GetHits(mode));
        Write(_headshots, stats.GetHeadshots(mode));
        _accuracy.Text = Percent(stats.GetAccuracy(mode));
        _headshotsPercentage.Text = Percent(stats.GetHeadshotRate(mode));
        _kdr.Text = stats.GetKillDeathRatio(mode).ToString("0.00", CultureInfo.CurrentCulture);
        // The minimum of 1 prevents a division by zero, so both diagrams are empty without kills
        // and deaths. With 30 kills and 10 deaths, the fills are 0.75 and 0.25.
        var all = (float)Math.Max(1, kills + deaths);
        (_killsDiagram.Fill, _deathsDiagram.Fill) = (kills / all, deaths / all);
    }

    private static void Write(Label label, int number) => label.Text = number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The value must already be in percent. The sign is appended outside the format, because a "%"
    /// inside a .NET number format would multiply the value by 100.
    /// </summary>
    private static string Percent(float value) => value.ToString("0.0", CultureInfo.CurrentCulture) + "%";
}
