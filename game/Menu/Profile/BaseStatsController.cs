using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>The base of the tabs with a player's statistics. Each open profile has its own tabs.</summary>
public abstract class BaseStatsController : FrameTabController
{
    public PlayerProfile Profile { get; private set; } = null!;

    protected ZenkPlayer Player => Profile.Player;
    protected ZenkPlayerStats Stats => Profile.Stats;

    /// <summary>Sets the player. The tab shows them when it is opened the next time.</summary>
    public void SetProfile(PlayerProfile profile) => Profile = profile;

    protected override void OnClose() { }
}

/// <summary>Shows the statistics of all matches that are not ranked.</summary>
public sealed class CommonStatsTabController : BaseStatsController
{
    [Field]
    private GeneralStatsView _generalStatsView = null!;

    [Field]
    private WeaponsStatsView _weaponsStatsView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _weaponsStatsView.Weapons = WeaponResources.LoadAllBaseParameters();
    }

    protected override void OnOpen()
    {
        _generalStatsView.Show(Player, Stats, StatsFilter.CommonMode);
        _weaponsStatsView.Show(Stats, StatsFilter.CommonMode);
    }
}
