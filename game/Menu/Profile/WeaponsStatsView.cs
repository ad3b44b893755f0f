/*
 * Ranks a player's weapons by kills and lists them. Weapons must be assigned before Show, or
 * GetBestWeapons throws an InvalidOperationException. Show turns the filter into a mode,
 * GetBestWeapons builds the sorted rows, and the scroll view hands each one to a WeaponStatsView
 * through UpdateView.
 */
using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A player's statistics with one weapon.</summary>
/// <param name="Index">The position in the list, from 0.</param>
/// <param name="Accuracy">In percent.</param>
public sealed record WeaponStatsRow(int Index, WeaponParameters Weapon, int Kills, float Accuracy);

/// <summary>Lists the weapons by a player's kills, highest first.</summary>
public sealed class WeaponsStatsView : ScrollView<WeaponStatsView, WeaponStatsRow>
{
    /// <summary>The weapons to list. Knives are left out.</summary>
    public WeaponParameters[]? Weapons { get; set; }

    /// <summary>
    /// Rows are created with index 0 and get their real position only after sorting. If a rifle has
    /// 12 kills and a pistol 30, the pistol gets index 0 and the rifle 1. The sort is stable, so
    /// weapons with equal kills keep their order from Weapons.
    /// </summary>
    public void Show(ZenkPlayerStats stats, StatsFilter filter) =>
        SetItems(GetBestWeapons(stats, GameModeLoader.GetFilterGameMode(filter)));

    /// <param name="mode">Empty for the total of all modes.</param>
    public WeaponStatsRow[] GetBestWeapons(ZenkPlayerStats stats, string mode) =>
        [
            .. (Weapons ?? throw new InvalidOperationException("WeaponsStatsView is not initialized"))
                .Where(weapon => !weapon.Id.IsKnife())
                .Select(weapon => new WeaponStatsRow(0, weapon, stats.GetGunKills(weapon.Id, mode), stats.GetGunAccuracy(weapon.Id, mode)))
                .OrderByDescending(row => row.Kills)
                .Select((row, place) => row with { Index = place }),
        ];

    protected override void UpdateView(RowData row) => row.View.Show(row.Item);

    /// <summary>
    /// Rows only display numbers, so selecting one has no effect.
    /// </summary>
    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}

public sealed class WeaponStatsView : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Label _name = null!;

    [Field]
    private Label _kills = null!;

    [Field]
    private Label _accuracy = null!;

    public void Show(WeaponStatsRow row)
    {
        _image.Sprite = row.Weapon.Sprites.Line;
        // The index starts at 0, so the best weapon is shown as "1.".
        _name.Text = $"{row.Index + 1}. {row.Weapon.DisplayName}";
        _kills.Text = row.Kills.ToString(CultureInfo.InvariantCulture);
        // The accuracy is already in percent and is not scaled: 37.5 is shown as "37.5 %", with
        // the decimal separator of the current culture.
        _accuracy.Text = row.Accuracy.ToString("0.0", CultureInfo.CurrentCulture) + " %";
        // Calls the inherited overload without parameters, which makes the row visible once its
        // content is set.
        Show();
    }
}
